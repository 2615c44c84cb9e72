using ContentBuild;

namespace Engine.Tests.Content;

public sealed class BuildTests : IDisposable
{
    private readonly ContentFolder content = new();

    public BuildTests() => content.Write("bundles.yaml", "parts: ~/Parts\ninner: ~/Parts/Inner\nscenes: Assets/Scenes")
        .Write("~/Parts/row.prefab", "Label: 行")
        .Write("~/Parts/Inner/list.prefab", "/Row: {repeat: 2, use: ~/Parts/row.prefab}")
        .Write("~/texts/a.txt", "一")
        .Write("Assets/Scenes/One.scene", "/List: {use: ~/Parts/Inner/list.prefab, ThingHolder: {Thing: ~/Parts/Inner/list.prefab, Note: ~/texts/a.txt}}");

    public void Dispose() => content.Dispose();

    public sealed class ThingHolder : Component
    {
        public SceneObject Thing = null!;
        public TextAsset? Note;
    }

    private static readonly string[] sums = ["builtin.pack"];

    [Fact]
    public void Only_what_changed_is_written_again()
    {
        Assert.Equal(["builtin.pack", "inner.bundle", ContentIndex.Bundle, "other.bundle", "parts.bundle", "scenes.bundle"], content.Build().Order());
        Assert.Empty(content.Build());

        content.Write("~/texts/a.txt", "二二");
        Assert.Equal([.. sums, "other.bundle"], content.Build().Order());

        // A template reaches everything that embeds it.
        content.Write("~/Parts/row.prefab", "Label: 另一行");
        Assert.Equal([.. sums, "inner.bundle", "parts.bundle", "scenes.bundle"], content.Build().Order());

        // What is written differently but means the same changes nothing.
        content.Write("~/Parts/row.prefab", "# a row\nLabel: {Text: \"另一行\"}");
        Assert.Empty(content.Build());

        File.Delete(Path.Combine(content.Output, "inner.bundle"));
        Assert.Equal(["inner.bundle"], content.Build());

        content.Delete("Assets/Scenes/One.scene");
        Assert.Equal([.. sums, ContentIndex.Bundle, "scenes.bundle"], content.Build().Order());
        Assert.False(File.Exists(Path.Combine(content.Output, "scenes.bundle")));
    }

    [Fact]
    public void The_same_content_gives_the_same_bytes()
    {
        content.Build();
        var first = Directory.GetFiles(content.Output).ToDictionary(file => file, File.ReadAllBytes);
        Directory.Delete(content.Output, recursive: true);
        content.Build();
        Assert.All(first, file => Assert.Equal(file.Value, File.ReadAllBytes(file.Key)));
    }

    [Theory]
    [InlineData("cut.png", "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJ", "no readable PNG")]
    [InlineData("empty.png", "", "no readable PNG")]
    [InlineData("cut.ogg", "T2dnUwACAAAAAAAAAAA=", "no readable wav, ogg or mp3")]
    [InlineData("still.wav", "UklGRiQAAABXQVZFZm10IBAAAAABAAEARKwAAIhYAQACABAAZGF0YQAAAAA=", "nothing to hear")]
    public void Broken_pictures_and_sounds_are_named(string name, string file, string fault) =>
        Assert.Contains(fault, content.Write($"~/{name}", Convert.FromBase64String(file)).Problems().Split('\n').Single(line => line.StartsWith(name, StringComparison.Ordinal)));

    [Fact]
    public void A_fault_leaves_the_last_good_output()
    {
        content.Build();
        var before = File.GetLastWriteTimeUtc(Path.Combine(content.Output, "other.bundle"));
        content.Write("~/texts/a.txt", "三").Write("~/Parts/row.prefab", "Lable: 行");
        Assert.Contains("did you mean Label?", content.Problems());
        Assert.Equal(before, File.GetLastWriteTimeUtc(Path.Combine(content.Output, "other.bundle")));
    }
}

using RV58;

namespace GameDataTests;

public sealed class SensitiveWordTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("words").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>People talk and take names all the same.</summary>
    [Fact]
    public void Without_a_list_that_can_be_read_every_word_passes()
    {
        GameRows.Load();
        Solo<IBinaryResourceLoader>.Bind(new KXFrameWork.ConfigTable.FolderResourceLoader(folder));
        SensitiveWord.Reset();
        Assert.False(SensitiveWord.Match("青岚谷"));
        foreach (var length in (int[])[0, 7, 5000])
        {
            var bytes = new byte[length];
            new Random(1).NextBytes(bytes);
            File.WriteAllBytes(Path.Combine(folder, "kxframework_filter.bytes"), bytes);
            SensitiveWord.Reset();
            Assert.False(SensitiveWord.Match("青岚谷"));
        }
    }
}

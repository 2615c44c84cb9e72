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

public sealed class ProblemTests : IDisposable
{
    private readonly ContentFolder content = new();

    public void Dispose() => content.Dispose();

    public sealed class Window : Component
    {
        public Button m_Confirm = null!;
        public Label m_Title = null!;
        public List<Button> m_Tabs = null!;
        public Sprite? m_Picture;
        public Kind Kind;
        public float Speed = 1;
        public Row[] Rows = [];
        [NamedIn("Host/*.yaml", "id")] public string Step = "";
        [NamedIn("*/Icons/*")] public string Icon = "";
        public void OnConfirm() { }
    }

    public enum Kind { Small, Large }

    public sealed class Row
    {
        public required string Text;
        public Sprite Icon = null!;
    }

    private const string Good = """
        ProblemTests.Window: {Speed: 2}
        /Confirm: {Button: {Clicked: OnConfirm}}
        /Title: {Label: 标题}
        /Tabs:
          /First: {Button: }
        """;

    [Theory]
    [InlineData("Speed: 2", "Sped: 2", "(1,23) Window has no member Sped for authors; did you mean Speed?")]
    [InlineData("Speed: 2", "Speed: fast", "(1,30) Window.Speed takes a number, not \"fast\"")]
    [InlineData("Speed: 2", "Kind: Huge", "(1,29) Window.Kind takes one of Small, Large, not \"Huge\"")]
    [InlineData("Speed: 2", "m_Picture: ~/Icons/Dot.png", "(1,34) Window.m_Picture: there is no Assets/BuildSource/Icons/Dot.png; there is Assets/BuildSource/Icons/dot.png")]
    [InlineData("Speed: 2", "m_Picture: ~/ok.prefab", "(1,34) Window.m_Picture: Assets/BuildSource/ok.prefab is no Sprite")]
    [InlineData("Speed: 2", "m_Title: Tabs/Frst", "(1,32) Window.m_Title: there is no object Tabs/Frst; did you mean Tabs/First?")]
    [InlineData("Speed: 2", "m_Title: First", "(1,32) Window.m_Title: there is no object First; did you mean Tabs/First?")]
    [InlineData("Speed: 2", "m_Title: Confirm", "(1,32) Window.m_Title: Confirm has no Label")]
    [InlineData("Speed: 2", "Rows: [{Text: 一, Icon: ~/Icons/dot.png}, {Text: 二}]", "(1,64) Window.Rows[1].Icon must be set")]
    [InlineData("Speed: 2", "Step: opens", "(1,29) Window.Step: there is no opens in Host/*.yaml; did you mean open?")]
    [InlineData("Speed: 2", "Icon: dots", "(1,29) Window.Icon: there is no dots in */Icons/*; did you mean dot?")]
    [InlineData("Speed: 2", "Rows: 3", "(1,29) Window.Rows takes a list")]
    [InlineData("Label: 标题", "Label: 标题, Image: {Color: \"#12\"}", "(3,36) Title: Image.Color takes a Color, written as \"#C43A2A\"")]
    [InlineData("/Title", "/Titel", "(1,1) Window.m_Title must be set")]
    [InlineData("/Tabs:", "/Tasb:", "(1,1) Window.m_Tabs must be set")]
    [InlineData("Clicked: OnConfirm", "Clicked: OnConfrm", "(2,30) Confirm: Button.Clicked: nothing here has a method OnConfrm that it could call; did you mean OnConfirm?")]
    [InlineData("First: {Button: }", "First: {Button: , Buton: }", "(5,22) Tabs/First: there is no class Buton; did you mean Button?")]
    [InlineData("/Tabs:", "tagg: x\n/Tabs:", "(4,1) tagg is no word for an object; did you mean tag?")]
    [InlineData("/Tabs:", "size: [1, 2, 3]\n/Tabs:", "(4,7) size takes 1 or 2 numbers")]
    [InlineData("/Tabs:", "use: ~/Window.prefab\n/Tabs:", "(4,6) Assets/BuildSource/Window.prefab would embed itself: Assets/BuildSource/Window.prefab")]
    [InlineData("/Tabs:", "/Title: 2\n/Tabs:", "(4,1) /Title stands here twice")]
    [InlineData("/Tabs:", "/Tabs: {\n/Tabs:", "(4,8) what begins here doesn't end")]
    public void A_mistake_is_named_with_its_place(string text, string mistake, string problem)
    {
        content.Write("~/Icons/dot.png", "").Write("Host/steps.yaml", "- {id: open, set: {id: [shut]}}").Write("~/ok.prefab", Good.Replace("Speed: 2", "Step: shut, Icon: dot")).Write("~/Window.prefab", Good.Replace(text, mistake));
        Assert.StartsWith($"Window.prefab{problem}", content.Problems(), StringComparison.Ordinal);
    }

    [Fact]
    public void A_text_that_is_nested_without_end_is_a_problem_like_others()
    {
        content.Write("~/deep.prefab", $"/Deep: {new string('[', 100_000)}");
        Assert.StartsWith("deep.prefab(1,", content.Problems(), StringComparison.Ordinal);
    }

    [Fact]
    public void A_template_s_fault_counts_once_however_often_it_is_embedded()
    {
        content.Write("~/row.prefab", "ProblemTests.Window:\n/Title: {Label: }\n/Confirm: {Button: }")
            .Write("~/list.prefab", "/Row: {repeat: 3, use: ~/row.prefab}")
            .Write("~/other.prefab", "/Row: {use: ~/row.prefab, /Tabs: {/One: {Button: }}}");
        Assert.Equal("row.prefab(1,1) Window.m_Tabs must be set", content.Problems());
    }

    [Fact]
    public void Settings_are_checked_like_members()
    {
        content.Write("~/Icons/dot.png", "").Write("~/Icons/import.yaml", "dto.png: {Sprite: {Border: 1}}\ndot.png: {Sprite: {Bordr: 1}, Font: {}}");
        Assert.Equal("""
            import.yaml(1,1) no file here is called dto.png; did you mean dot.png?
            import.yaml(2,20) Sprite has no member Bordr for authors; did you mean Border?
            import.yaml(2,31) dot.png is no Font
            """, content.Problems());
    }

    [Theory]
    [InlineData("Host/gifts.yaml", "- {Bonus: \"money:1\\ncard:plou#1\"}", "(1,26) Bonus: there is no card plou in Rows/Cards.yaml; did you mean polu?")]
    [InlineData("Host/gifts.yaml", "- Bonus: |-\n    money:1\n    card:plou#1", "(3,1) Bonus: there is no card plou in Rows/Cards.yaml; did you mean polu?")]
    [InlineData("Host/gifts.yaml", "- {Kind: hero, Value: shi_pn}", "(1,23) Value: there is no hero shi_pn in */Heroes/*; did you mean shi_pan?")]
    [InlineData("Host/gifts.yaml", "- {Team: [shi_pan, shi_pa]}", "(1,20) Team: there is no hero shi_pa in */Heroes/*; did you mean shi_pan?")]
    [InlineData("Host/gifts.yaml", "- {Blow: 重, Bonus: polu}\n- {Blow: 众}", "(2,10) Blow: there is no blow 众 in Rows/Cards.yaml")]
    [InlineData("Host/gifts.yaml", "- {Draw: polu}", "(1,10) Draw: \"polu\" doesn't fit ^\\d+,")]
    [InlineData("Host/gifts.yaml", "- {Boons: x}", "(1,4) there is no member Boons in Engine.Tests.dll; did you mean Bonus?")]
    [InlineData("Host/gifts.yaml", "- {Rule: shutt}", "(1,10) Rule: there is no rule shutt in Engine.Tests.dll; did you mean shut?")]
    [InlineData("Host/gifts.yaml", "- {When: \"酒 == '有\"}", "(1,11) Lua can't read this: unfinished string near <eof>")]
    [InlineData("~/lua/shop.lua", "-- 商店\nsay('shi_pna')", "(2,1) there is no hero shi_pna in */Heroes/*; did you mean shi_pan?")]
    [InlineData("~/lua/shop.lua", "say('shi_pan')\nif x then", "(2,1) Lua can't read this: 'end' expected near <eof>")]
    public void Lists_and_scripts_name_only_what_there_is(string file, string text, string problem)
    {
        content.Write("names.yaml", """
            names:
              card: Rows/Cards.yaml key
              blow: Rows/Cards.yaml key 伤*
              hero: "*/Heroes/*"
              member: Engine.Tests.dll Gift.
              rule: Engine.Tests.dll
            texts:
              Host/*.yaml: {/: <member>, Bonus: 'card:<card>', Kind Value: '^hero <hero>', Team: <hero>, Blow: <blow>, Draw: ['^\d+,', ',<card>'], Rule: <rule>}
              "*.lua": 'say\(.<hero>'
            lua: ["*.lua"]
            lua conditions: [Host/*.yaml When]
            """);
        content.Write("Rows/Cards.yaml", "- {key: polu}\n- {key: 伤重}").Write("~/Heroes/shi_pan.txt", "").Write("Host/none.yaml", "").Write("~/none.lua", "").Write(file, text);
        Assert.Equal($"{Path.GetFileName(file)}{problem}", content.Problems());
    }

    [Fact]
    public void A_condition_that_is_too_deep_for_Lua_is_told()
    {
        content.Write("names.yaml", "lua conditions: [Host/*.yaml When]").Write("Host/gifts.yaml", $"- {{When: \"{new string('(', 60_000)}1{new string(')', 60_000)}\"}}");
        Assert.StartsWith("gifts.yaml(1,11) Lua can't read this: ", content.Problems(), StringComparison.Ordinal);
    }

    [Fact]
    public void Rules_for_files_that_are_not_there_are_told() =>
        Assert.Equal("names.yaml(1,9) there are no files Rows/Crads.yaml", content.Write("names.yaml", "texts: {Rows/Crads.yaml: {}}").Problems());

    /// <summary>What the lists of the test above may have.</summary>
    private sealed record Gift(string Bonus, string Kind, string Value, string Team, string Blow, string Draw, string Rule, string When)
    {
        public bool IsShut => Rule == "shut";
    }

    [Fact]
    public void Files_that_nothing_reads_are_refused() =>
        Assert.EndsWith("no kind of asset is made of .psd files", content.Write("~/Icons/dot.psd", "").Problems());
}

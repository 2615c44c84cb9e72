/*
 * Checks what the engine tells a desktop game about its surroundings: where files lie, how
 * settings, languages and colours are read from text, and how saved lists survive damage. Tests
 * that need a running game make a TestGame of their own and dispose it at the end; the others call
 * static helpers or build EngineFacts directly.
 */
namespace Shell.Tests;

public sealed class EnvironmentTests
{
    [Fact]
    public void All_files_of_a_desktop_game_lie_in_the_players_folder()
    {
        using var game = new TestGame();
        var files = Path.Combine(TestGame.Folder, "files");
        Assert.Equal(files, KXAppEngine.ProjectRoot);
        Assert.Equal(files, PlatformAware.ProjectRoot);
        Assert.Equal(Path.Combine(files, "XmlLog"), KXAppEngine.XmlLogFolder);
        Assert.Equal(Path.Combine(files, "StreamingAssets"), KXEngineEnv.ManualHotPatchFolder);
        Assert.True(Directory.Exists(Path.Combine(files, "_KXTemp", "Debug")));
        Assert.True(PlayStatusHelper.Playing);
        Assert.True(KXEngineEnv.NeedElegantDispose);
        Assert.Equal("NA", KXEngineEnv.CurrentBuildMMDD);
        Assert.Equal("Linux", KXEngineEnv.PlatformShortName);
        Assert.Null(KXEngineEnv.GetRuntimeConfig("watermark"));
    }

    [Theory]
    [InlineData("alicloudlog.endpoint")]
    [InlineData("loghost")]
    public void Settings_are_found_by_their_whole_name(string name)
    {
        using var game = new TestGame();
        // The dot in alicloudlog.endpoint belongs to the name, so only the final .txt may be taken
        // for an extension.
        game.World.Assets.BuiltIn.Add($"KXFrameWork/RuntimeConfig/{name}.txt", new TextAsset("valley"u8.ToArray()));
        Assert.Equal("valley", KXEngineEnv.GetRuntimeConfig(name));
    }

    [Fact]
    public void Nobody_else_looks_into_the_players_folder()
    {
        // Unix modes can't be read on Windows, where GetUnixFileMode throws. Elsewhere the folder
        // must be open to its owner alone.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(Path.Combine(TestGame.Folder, "files")));
    }

    /// <summary>
    /// The root is /game, the folder above DataPath, unless IsReadOnly is set; then it falls back
    /// to PersistentDataPath.
    /// </summary>
    [Theory]
    [InlineData(false, "/game")]
    [InlineData(true, "/home/player")]
    public void On_Windows_files_lie_beside_the_program_if_they_may(bool isReadOnly, string root) => Assert.Equal(root, new EngineFacts
    {
        ProductName = "", DataPath = "/game/content", StreamingAssetsPath = "/game/content", PersistentDataPath = "/home/player",
        Platform = EnginePlatform.Windows, IsReadOnly = isReadOnly,
    }.ProjectRoot);

    /// <summary>
    /// The name without a language has an underscore too, so the tag can't simply be whatever
    /// follows the last one.
    /// </summary>
    [Theory]
    [InlineData("kxframework_cevalues_en.bytes", "en")]
    [InlineData("kxframework_cevalues.bytes", null)]
    public void A_tables_file_tells_its_language(string file, string? language) => Assert.Equal(language, KXEngineEnv.GetV2Tag(file));

    [Fact]
    public void Only_authoring_tools_prepare_builds() => Assert.Throws<Exception>(() => KXEngineEnv.MirrorConfigToResources());

    /// <summary>
    /// Digits come in pairs for red, green, blue and alpha: 80 is 128 / 255 = 0.502. A text that is
    /// neither a known name nor a full set of digits, like "abc", gives white.
    /// </summary>
    [Theory]
    [InlineData("Red", "1 0 0 1")]
    [InlineData("80FF00FF", "0.502 1 0 1")]
    [InlineData("orange", "1 0.643 0 1")]
    [InlineData("abc", "1 1 1 1")]
    public void Colours_have_names_and_digits(string text, string expected) => Assert.Equal(expected, Text(KXColorHelper.fromString(text)));

    /// <summary>
    /// Progress goes once round the colour circle: 0.25 is 90 degrees, where red is down to half
    /// and green is full, and 0.5 is cyan, opposite red.
    /// </summary>
    [Theory]
    [InlineData(-2, "1 0 0 1")]
    [InlineData(0.25f, "0.5 1 0 1")]
    [InlineData(0.5f, "0 1 1 1")]
    [InlineData(1, "1 0 0 1")]
    public void The_rainbow_begins_and_ends_red(float progress, string expected) => Assert.Equal(expected, Text(KXColorHelper.Rainbow(progress)));

    /// <summary>
    /// The invariant culture keeps the decimal point whatever the machine's language, and three
    /// digits hide rounding noise.
    /// </summary>
    private static string Text(Color c) => FormattableString.Invariant($"{c.r:0.###} {c.g:0.###} {c.b:0.###} {c.a:0.###}");
}

public sealed class PreferenceTests
{
    [Fact]
    public void Lists_are_kept_and_a_damaged_one_is_put_aside()
    {
        using var game = new TestGame();
        // The binding is shared by the whole process, so it is made only if no other test has done
        // so.
        if (Solo<INJson>.NotExists)
            Solo<INJson, NJsonImpl>.Bind();
        Assert.Empty(EngineExtensions.FromPlayerPrefsToList<string>("seen"));
        new List<string> { "剑", "刀" }.SaveToPlayerPrefs("seen");
        Assert.Equal(["剑", "刀"], EngineExtensions.FromPlayerPrefsToList<string>("seen"));

        // The list breaks off after its comma. Reading it gives an empty list, and the damaged
        // text moves to "seen.broken" unchanged.
        game.World.Preferences.Set("seen", "[\"剑\",");
        Assert.Empty(EngineExtensions.FromPlayerPrefsToList<string>("seen"));
        Assert.Equal("[\"剑\",", game.World.Preferences.GetText("seen.broken"));
    }
}

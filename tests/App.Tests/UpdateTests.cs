using System.Diagnostics;
using Engine.Desktop.Tests;
using QinglanValley.Tests.Patches;

namespace QinglanValley.Tests;

/// <summary>Authors change something, publish it, and players see it.</summary>
public sealed class UpdateTests : IDisposable
{
    private static readonly string configuration = Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
    private static readonly string artifacts = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../.."));

    private const string Rule = "Assets/BuildSource/BattleAssets/AffixAsset/a.yaml";

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly UpdateHost host = new();

    private string Player => Path.Combine(folder, "QinglanValley");

    public void Dispose()
    {
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [GraphicsFact]
    public void Published_content_is_what_the_game_shows_from_then_on()
    {
        var before = Title("before.png");
        Assert.Equal(before, Title("again.png"));
        Publish(content =>
        {
            var title = Path.Combine(content, "Assets/Scenes/Title.scene");
            File.WriteAllText(title, File.ReadAllText(title).Replace("Text: 青岚谷", "Text: 新岚谷", StringComparison.Ordinal));
            File.AppendAllText(Path.Combine(content, Rule), "# newer\n");
        });
        Write("_KXRuntimeOptions/UpdateServer.txt", host.Address);
        Write("_KXRuntimeOptions/Dump_BootProgress", "");
        using (var game = Start("App", "QinglanValley"))
        {
            // It is written when the login window is there.
            var progress = Path.Combine(Player, "_KXTemp/BootProgress.txt");
            Assert.True(SpinWait.SpinUntil(() => File.Exists(progress) || game.HasExited, TimeSpan.FromMinutes(2)));
            Assert.False(game.HasExited, "The game ended by itself");
            game.Kill();
            game.WaitForExit();
        }
        // The game host fights by the same rules.
        var battles = Assert.Single(Directory.GetDirectories(Path.Combine(Player, "_KXTemp/Battles")));
        Assert.EndsWith("# newer\n", File.ReadAllText(Path.Combine(battles, Rule)), StringComparison.Ordinal);
        // Only what is new was fetched.
        Assert.Equal(["battleassets.bundle", "other.bundle"], host.Asked.Where(path => path.Contains("/static/", StringComparison.Ordinal)).Select(Path.GetFileName));
        host.Dispose();
        Assert.NotEqual(before, Title("after.png"));
    }

    private void Publish(Action<string> change)
    {
        var (content, packed, state, server) = (Sub("content"), Sub("packed"), Sub("state"), Sub("server"));
        Copy(Path.Combine(artifacts, "../content"), content);
        Copy(Path.Combine(artifacts, "bin/App", configuration, "StreamingAssets"), packed);
        File.Copy(Path.Combine(artifacts, "obj/App", configuration, "content.state"), state);
        change(content);
        Run("ContentBuild", "ContentBuild", content, Path.Combine(artifacts, "bin/App", configuration), packed, state);
        Run("Publish", "Publish", packed, server, host.Address, "1.2", "新版", "--silent");
        host.ServeFolder(server);

        string Sub(string name) => Path.Combine(folder, name);
    }

    private byte[] Title(string name)
    {
        var file = Path.Combine(folder, name);
        Run("App", "QinglanValley", "--png", file, "--size", "640x360");
        // The name of the game alone: people around it move, and how long they have depends on the machine.
        var picture = Engine.Texture.Decode(File.ReadAllBytes(file));
        return [.. Enumerable.Range(40, 100).SelectMany(row => picture.Pixels!.AsSpan((row * picture.Width + 200) * 4, 230 * 4).ToArray())];
    }

    private void Run(string project, string program, params string[] arguments)
    {
        using var process = Start(project, program, arguments);
        process.WaitForExit();
        Assert.Equal(0, process.ExitCode);
    }

    private Process Start(string project, string program, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(artifacts, "bin", project, configuration, program + ".dll"), .. arguments]);
        foreach (var place in (string[])["XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_RUNTIME_DIR"])
            start.Environment[place] = folder;
        (start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = ("offscreen", "dummy");
        return Process.Start(start)!;
    }

    private void Write(string place, string text)
    {
        var file = Path.Combine(Player, place);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}

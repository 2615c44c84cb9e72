using System.Diagnostics;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Desktop;
using K7;
using KXFrameWork.Common;

namespace QinglanValley.Tests;

/// <summary>The game as it runs for a player, in this process and without a display. It boots once.</summary>
public sealed class WholeGame : IDisposable
{
    private static readonly string
        folder = Directory.CreateTempSubdirectory().FullName,
        program = Path.GetFullPath(Path.Combine(
            AppContext.BaseDirectory, "../../App", Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory))));

    private static readonly EngineFacts facts = EngineFacts.OfGame("QinglanValley") with
    {
        DataPath = Path.Combine(program, "StreamingAssets"),
        StreamingAssetsPath = Path.Combine(program, "StreamingAssets"),
        PersistentDataPath = folder,
    };

    private readonly LocalGameHost host;

    public WholeGame()
    {
        host = LocalGameHost.Start(program, Path.Combine(folder, "Host"));
        World = new() { Preferences = new(Path.Combine(folder, "preferences.json")) };
        EngineConsole.Written += Listen;
        GameContent.Open(World, facts.StreamingAssetsPath);
        KXBootAppEx.ComplexBindPrepareA();
        World.Complete(BeforeSceneLoad.ColdBindAsyncWithoutBootBind(null));
        World.Complete(LocalGameHost.Ready());
    }

    /// <summary>The framework asks for its host once, and other tests of this process may be first.</summary>
    [ModuleInitializer]
    internal static void UseHost() => EngineHost.Use(facts);

    public World World { get; }

    /// <summary>What the engine and the game complained about.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Lets the game go on, in real time, until something holds.</summary>
    public bool Until(Func<bool> holds, float seconds)
    {
        var start = Stopwatch.GetTimestamp();
        for (var last = start; !holds(); Thread.Sleep(5))
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > seconds)
                return false;
            var now = Stopwatch.GetTimestamp();
            World.Step((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
        }
        return true;
    }

    public void Dispose()
    {
        EngineConsole.Written -= Listen;
        World.Dispose();
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Listen(LineKind kind, string text, string? trace)
    {
        if (kind is LineKind.Error or LineKind.Exception)
            lock (Errors)
                Errors.Add(text + trace);
    }
}

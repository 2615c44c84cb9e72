using System.Text.RegularExpressions;
using Engine;
using K7;
using K7.ServerAPI;
using QinglanValley;
using Scripts.GameMap.EventsGraph;

namespace Preview;

/// <summary>A new player who has just logged in, for windows that show what he has. The game's framework and its host are there for him.</summary>
internal sealed class Guest : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("preview").FullName;
    private readonly LocalGameHost host;

    /// <summary>Once in a process.</summary>
    public Guest(World world)
    {
        // The program of the host lies beside the game.
        var program = Path.Combine(AppContext.BaseDirectory, "../../App", Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory)));
        EngineHost.Use(EngineFacts.OfGame("Preview") with { PersistentDataPath = folder });
        host = LocalGameHost.Start(program, Path.Combine(folder, "Host"), forDevelopers: true);
        KXBootAppEx.ComplexBindPrepareA();
        world.Complete(Enter());
    }

    public void Dispose()
    {
        // Whoever is linked to the host leaves before it ends.
        UIManager.Instance.CloseAllWindows();
        GameHostApiCtrl.LoginOut();
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private static async Task Enter()
    {
        await BeforeSceneLoad.ColdBindAsyncWithoutBootBind(null);
        // Nobody leads from a map to the battlefield and back.
        AVGBattleNode.Begin = static (_, _, _, end) => end(true);
        await LocalGameHost.Ready();
        await QuickLogin.Enter("guest", "guest", "阿青");
        // He has heard the story that each window tells on the first visit.
        var stories = Directory.GetFiles(Path.Combine(Packing.ContentFolder, "Assets/BuildSource/lua/system_triggers"));
        foreach (var mark in stories.SelectMany(file => Regex.Matches(File.ReadAllText(file), @"hint_\w+")).Select(mark => mark.Value).Distinct())
            await GameHostApiCtrl.Current!.SetKeyValues(mark, "1");
    }
}

using Engine;
using K7;
using KXFrameWork.Common;
using QinglanValley;

namespace Preview;

/// <summary>A new player who has just logged in, for windows that show what he has. The game's framework and its host are there for him.</summary>
internal sealed class Guest : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("preview").FullName;
    private readonly LocalGameHost host;

    /// <summary>Once in a process.</summary>
    public Guest(World world)
    {
        // The tables and the program of the host lie beside the game.
        var program = Path.Combine(AppContext.BaseDirectory, "../../App", Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory)));
        var data = Path.Combine(program, "StreamingAssets");
        EngineHost.Use(EngineFacts.OfGame("Preview") with { DataPath = data, StreamingAssetsPath = data, PersistentDataPath = folder });
        host = LocalGameHost.Start(program, Path.Combine(folder, "Host"), forDevelopers: true);
        KXBootAppEx.ComplexBindPrepareA();
        world.Complete(Enter());
    }

    public void Dispose()
    {
        // Whoever is linked to the host leaves before it ends.
        UIManager.Instance.CloseAllWindows();
        K7.ServerAPI.GameHostApiCtrl.LoginOut();
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private static async Task Enter()
    {
        await BeforeSceneLoad.ColdBindAsyncWithoutBootBind(null);
        await LocalGameHost.Ready();
        await QuickLogin.Enter("guest", "guest", "阿青");
    }
}

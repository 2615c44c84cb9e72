using K7.BattleGUI.BattleGrid;
using K7.BattleSystem;
using K7.BattleSystem.ServerShared;
using RV58.Server.Shared;

// Worlds share the default font and figures.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace BattleViewTests;

/// <summary>A world with the game's own content, without a display.</summary>
public abstract class BattleStage : IDisposable
{
    protected BattleStage()
    {
        World.OpenPackedContent();
        Font.Default = Load<Font>("Fonts/text.ttf");
        FigureBook.Default = Load<FigureBook>("Figures/figures.asset");
        EngineConsole.Written += Listen;
    }

    protected World World { get; } = new();

    /// <summary>What the engine complained about.</summary>
    protected List<string> Errors { get; } = [];

    /// <summary>Reads the rules and the field, once for all worlds of this process.</summary>
    protected void ReadRules()
    {
        if (Solo<IBattleAssetSource>.NotExists)
            Solo<IBattleAssetSource>.Bind(new BundleAssetSource(World));
        World.Complete(BattleAssetLoader.InitASync());
        BattleBoxHelperClient.I.Init();
    }

    public virtual void Dispose()
    {
        EngineConsole.Written -= Listen;
        World.Dispose();
        GC.SuppressFinalize(this);
    }

    protected T Load<T>(string key) where T : class
    {
        var asset = World.Assets.Get<T>($"Assets/BuildSource/{key}");
        Assert.True(asset is not null, $"There is no {key}");
        return asset;
    }

    protected void Step(float seconds)
    {
        for (var left = seconds; left > 0.001f; left -= 1 / 60f)
            World.Step();
    }

    private void Listen(LineKind kind, string text, string? trace)
    {
        if (kind is LineKind.Error or LineKind.Exception)
            Errors.Add(text);
    }
}

/// <summary>A battle of which nothing comes by itself. It keeps the calls that the screen sends.</summary>
public sealed class Room : IBattleAgentV2
{
    /// <summary>"TryPlayCard" …, oldest first.</summary>
    public List<string> Sent { get; } = [];

    /// <summary>Answers a call at once.</summary>
    public Action<string>? Answer { get; set; }

    public bool HasQuit { get; private set; }

    public void SendPackedMethod(byte[] data)
    {
        Sent.Add(KXFrameWork.Rpc.MethodPacker.ReadMethod(data)!.Split('.')[^1]);
        Answer?.Invoke(Sent[^1]);
    }

    public bool IsConnected() => !HasQuit;
    public void Quit() => HasQuit = true;
    public void Update() { }
    public void InitRoom(RoomInfo info, RoomPlayerInfo pInfo) { }

    public Task StartBattle(string bfKey, int battleType, ClientTeamInfo? leftTeamInfo, ClientTeamInfo? rightTeamInfo, string? param) => Task.CompletedTask;
}

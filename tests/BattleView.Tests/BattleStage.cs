using K7.BattleGUI.BattleGrid;
using K7.BattleSystem;

// Worlds share the default font and figures.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace K7.BattleGUI.Tests;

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

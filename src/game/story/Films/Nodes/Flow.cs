using ZiruZudidu.Scripts.StoryNodes;

namespace ZiruZudidu;

/// <summary>Here a film begins.</summary>
public class StoryNodeOnLoad : StorySimpleNode
{
    public override bool ValidCheck() => Output("m_Next") is not null;
    public override bool ContainsValue(SearchType type, string key) => false;
    protected internal override Task DoExecute(CancellationTokenSource cancelToken) => Task.CompletedTask;
}

/// <summary>Brings a cast onto the stage, in place of the one before. They wait out of sight.</summary>
public sealed class StoryNodeLoadConfig : StorySimpleNode
{
    public StoryConfig m_StoryConfig = new();

    protected internal override Task DoExecute(CancellationTokenSource cancelToken)
    {
        ZiruZudiduManager.Instance.LoadStoryConfig(m_StoryConfig);
        return Task.CompletedTask;
    }
}

/// <summary>From now on the player leads this role.</summary>
public sealed class StoryNodeSetPlayer : StorySimpleNode
{
    public StoryConfigOption role = new();

    protected internal override Task DoExecute(CancellationTokenSource cancelToken)
    {
        ZiruZudiduManager.Instance.SetPlayer(role.m_BindingKey);
        return Task.CompletedTask;
    }
}

/// <summary>Plays another film within this one.</summary>
public sealed class StoryNodeSubGraph : StorySimpleNode
{
    public StoryGraph? m_SubGraph;

    protected internal override Task DoExecute(CancellationTokenSource cancelToken) =>
        (m_SubGraph ?? throw new InvalidOperationException("There is no film to play")).Run(StoryGraph.StoryNodeStartType.OnLoad, cancelToken);
}

/// <summary>Nothing happens for a moment.</summary>
[StoryInnerNode("等待")]
public sealed class StoryHoldNodeInner : IStoryNodeInner
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("K7NodeStoryFlag");

    /// <summary>Seconds of the game, up to 5.</summary>
    public double m_WaitTime = 0.25;

    public Task DoExecute(CancellationTokenSource cancelToken) => Staging.Hold((float)m_WaitTime, _Logger);
}

/// <inheritdoc cref="StoryHoldNodeInner"/>
public sealed class StoryHoldNode : StoryWorkNode
{
    public StoryHoldNodeInner inner = new();

    private protected override IStoryNodeInner Work => inner;
}

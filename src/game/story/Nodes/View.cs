/*
 * Changes what the player sees: pauses, timelines, the black screen, and cameras. Objects of the
 * map are looked up when a step runs, through a graph port or a SceneBindingOption. Pauses,
 * timelines and screen changes return the task of Staging, so the graph can wait for them; camera
 * steps are done at once.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Nothing happens for a moment.</summary>
public sealed class K7NodeHold : K7SimpleNode
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger(nameof(K7NodeHold));

    /// <summary>Seconds of the game, up to 5.</summary>
    public double m_WaitTime = 0.25;

    protected internal override Task DoExecute() => Staging.Hold((float)m_WaitTime, logger);
}

/// <inheritdoc/>
public sealed class K7NodePlayTimeline : TimelineStep
{
    [InPort] public Director? m_Timeline;

    private protected override Director? Director => GetInputValue(nameof(m_Timeline), m_Timeline);
}

/// <inheritdoc/>
public class K7NodePlayTimelineV2 : TimelineStep
{
    public SceneBindingOption m_Timeline = new();

    /// <summary>
    /// TimelineStep passes this on as a delegate, so the binding is resolved whenever Staging asks.
    /// No object, or one without a Director, gives null.
    /// </summary>
    private protected override Director? Director => m_Timeline.TheFinalObj()?.Get<Director>();

    public override bool ContainsKey(string key) => m_Timeline.ContainsKey(key);
    /// <summary>
    /// The inherited answer is true even when nothing is bound, so the binding must answer itself.
    /// </summary>
    public override bool NullCheck() => m_Timeline.NullCheck();
}

/// <summary>The map goes black.</summary>
public sealed class K7NodeScreenBlack : K7SimpleNode
{
    protected internal override Task DoExecute() => Staging.SwitchScreen(isBright: false);
}

/// <summary>The map appears again.</summary>
public sealed class K7NodeScreenLight : K7SimpleNode
{
    protected internal override Task DoExecute() => Staging.SwitchScreen(isBright: true);
}

/// <summary>The camera that follows the player never leaves this shape.</summary>
public sealed class K7NodeSetCameraCollider : K7SimpleNode
{
    private const string FollowCamera = "FollowCamera";

    public SceneBindingOption colliderArea = new();

    protected internal override Task DoExecute()
    {
        // Shape and tagged follower must both be there, or one shared error is logged and the
        // graph goes on. A follower without a VirtualCamera throws instead.
        if (colliderArea.TheFinalObj()?.Get<Collider>() is { } area && World.Current.Scenes.FindTagged(FollowCamera) is { } follower)
            (follower.Get<VirtualCamera>() ?? throw new InvalidOperationException(FollowCamera + " is no camera")).Bounds = area;
        else
            EngineConsole.Error("错误：找不到对应的碰撞体或FollowCamera!");
        return Task.CompletedTask;
    }
}

/// <summary>Switches a virtual camera on or off.</summary>
public sealed class K7NodeVCam : K7SimpleNode
{
    [InPort] public VirtualCamera? vcam;
    public bool isOn = true;

    protected internal override Task DoExecute()
    {
        Staging.SwitchCamera(GetInputValue(nameof(vcam), vcam)?.Owner, isOn);
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="K7NodeVCam"/>
public sealed class K7NodeVCamV2 : K7SimpleNode
{
    public SceneBindingOption vcam = new();
    public bool isOn = true;

    protected internal override Task DoExecute()
    {
        // Staging gets the object that owns the camera, or null when the binding leads to none.
        Staging.SwitchCamera(vcam.TheFinalObj()?.Get<VirtualCamera>()?.Owner, isOn);
        return Task.CompletedTask;
    }
}

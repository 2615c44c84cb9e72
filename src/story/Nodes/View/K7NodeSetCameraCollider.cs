namespace Scripts.GameMap.EventsGraph;

/// <summary>The camera that follows the player never leaves this shape.</summary>
public sealed class K7NodeSetCameraCollider : K7SimpleNode
{
    private const string FollowCamera = "FollowCamera";

    public SceneBindingOption colliderArea = new();

    protected internal override Task DoExecute()
    {
        if (colliderArea.TheFinalObj()?.Get<Collider>() is { } area && World.Current.Scenes.FindTagged(FollowCamera) is { } follower)
            (follower.Get<VirtualCamera>() ?? throw new InvalidOperationException(FollowCamera + " is no camera")).Bounds = area;
        else
            EngineConsole.Error("错误：找不到对应的碰撞体或FollowCamera!");
        return Task.CompletedTask;
    }
}

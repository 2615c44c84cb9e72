namespace Scripts.GameMap;

/// <summary>Marks somebody whom the player can be. He has a body that walks, an animator and a saved place.</summary>
public sealed class K7ScenePlayer : Component
{
    protected override void OnWake()
    {
        if (Get<HybridMixer>()?.Controller is { Controller: not null } controller)
            controller.KeepStateOnStop = true;
    }
}

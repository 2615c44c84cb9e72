namespace Scripts.GameMap;

/// <summary>Marks somebody whom the player can lead: he has a body that walks, and an animator.</summary>
public abstract class ScenePlayer : Component
{
    protected override void OnWake()
    {
        if (Get<HybridMixer>()?.Controller is { Controller: not null } controller)
            controller.KeepStateOnStop = true;
    }
}

/*
 * Casts a ray forward every few frames and compares the hits with activeColliders, which holds
 * those of the look before. What is new goes to the panel if it has a SampleGameEvent, and what is
 * no longer hit is taken from it.
 */
namespace Scripts.GameMap;

/// <summary>Offers the player the events that he looks at, straight ahead.</summary>
public sealed class PlayerRaycaster : Component
{
    private readonly RayHit[] m_Results = new RayHit[5];
    private readonly List<Collider> activeColliders = [];
    private int _frameCount;

    /// <summary>The layers that stop the look; all when there are none.</summary>
    public string[] m_LayerMask = [];
    public float detectDist = 3;

    /// <summary>Frames between two looks.</summary>
    public int detectFrameCount = 5;

    [NotAuthored]
    public EventTriggerPanelUI? manager;

    protected override void OnStart() => manager = Scenes.First<EventTriggerPanelUI>(includeInactive: true);

    protected override void OnUpdate()
    {
        // With 5, five updates only count and the sixth looks; with 0, each one looks.
        if (_frameCount < detectFrameCount)
        {
            _frameCount++;
            return;
        }
        _frameCount = 0;
        var count = World.System<Physics>().Cast(new Ray(Transform.Position, Transform.Forward), detectDist, m_Results, m_LayerMask);
        // The array is used again for each look, so entries from count on may be old.
        var seen = m_Results.AsSpan(0, count);
        foreach (var hit in seen)
        {
            if (activeColliders.Contains(hit.Collider))
                continue;
            if (activeColliders.Count > 0)
                EngineConsole.Info("catch");
            // Kept even without an event, so that it is handled once and not at each look.
            activeColliders.Add(hit.Collider);
            EngineConsole.Info("on trigger enter, name=" + hit.Collider.Name);
            if (hit.Collider.Get<SampleGameEvent>() is { } happening)
                manager.Alive()?.AddGameEvent(happening);
        }
        // Backwards, so that a removal doesn't shift the entries still to be checked.
        for (var i = activeColliders.Count - 1; i >= 0; i--)
        {
            var known = activeColliders[i];
            var isSeen = false;
            foreach (var hit in seen)
                isSeen |= hit.Collider == known;
            if (isSeen)
                continue;
            EngineConsole.Info("on trigger exit, name=" + known.Name);
            if (known.Owner.Get<SampleGameEvent>() is { } happening)
                manager.Alive()?.RemoveGameEvent(happening);
            activeColliders.RemoveAt(i);
        }
    }
}

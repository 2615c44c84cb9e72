namespace Engine;

/// <summary>
/// Lets pointers and keys reach the canvases of all scenes. As long as a world has event sources, one of them must be
/// active; switching it off deafens every button at once.
/// </summary>
public sealed class EventSource : Component
{
    protected internal override void OnWake() => World.System<InputRouter>().Sources.Add(this);
    protected internal override void OnDestroyed() => World.System<InputRouter>().Sources.Remove(this);
}

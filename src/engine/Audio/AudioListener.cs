namespace Engine;

/// <summary>Hears the world. Of several that are active only the one that became so last counts.</summary>
public sealed class AudioListener : Component
{
    /// <summary>How loud everything is, 0 to 1.</summary>
    public float Volume { get; set; } = 1;

    protected internal override void OnEnabled() => World.System<Sounds>().Listeners.Add(this);
    protected internal override void OnDisabled() => World.System<Sounds>().Listeners.Remove(this);
}

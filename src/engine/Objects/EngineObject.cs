namespace Engine;

/// <summary>
/// What the engine can destroy: objects, components, assets. References to it may outlive it, so ask
/// <c>x.IsGone()</c> or <c>x.Alive()?.Do()</c>; a plain null test doesn't see that something was destroyed.
/// </summary>
public abstract class EngineObject
{
    [NotAuthored]
    public virtual string Name { get; set; } = "";

    /// <summary>Destroyed. True from the call on, though an object leaves its scene only at the end of the frame.</summary>
    internal bool Destroyed { get; set; }

    public override string ToString() => $"{Name} ({GetType().Name})";
}

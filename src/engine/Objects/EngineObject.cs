using System.Diagnostics.CodeAnalysis;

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

/// <summary>The one question whether something still exists, for references that may be null or destroyed.</summary>
public static class Existence
{
    public static bool IsGone([NotNullWhen(false)] this EngineObject? thing) => thing is null || thing.Destroyed;

    public static bool IsGone([NotNullWhen(false)] this Transform? place) => place is null || place.Owner.Destroyed;

    /// <summary>The thing itself, or null when it was destroyed.</summary>
    public static T? Alive<T>(this T? thing) where T : EngineObject => thing is null || thing.Destroyed ? null : thing;
}

using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>The one question whether something still exists, for references that may be null or destroyed.</summary>
public static class Existence
{
    public static bool IsGone([NotNullWhen(false)] this EngineObject? thing) => thing is null || thing.Destroyed;

    public static bool IsGone([NotNullWhen(false)] this Transform? place) => place is null || place.Owner.Destroyed;

    /// <summary>The thing itself, or null when it was destroyed.</summary>
    public static T? Alive<T>(this T? thing) where T : EngineObject => thing is null || thing.Destroyed ? null : thing;
}

namespace Engine;

/// <summary>
/// Keeps a class with those derived from it, or all of a library, from files that come from others, such as mods: it reaches further than a window or a
/// map should, or calls methods that nobody has clicked.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Assembly)]
public sealed class OwnContentAttribute : Attribute;

namespace Engine;

/// <summary>
/// Keeps a class with those derived from it, or all of a library, from files that come from others, such as mods: it may reach files, programs or the
/// net.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Assembly)]
public sealed class OwnContentAttribute : Attribute;

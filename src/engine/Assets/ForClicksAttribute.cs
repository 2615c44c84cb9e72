namespace Engine;

/// <summary>
/// A method that buttons of files from others, such as mods, may call, too. It does no more than who presses a button without reading it
/// can bear: opens or closes something, say.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ForClicksAttribute : Attribute;

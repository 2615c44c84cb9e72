namespace KXFrameWork.ConfigTable;

/// <summary>
/// What players pay, win and keep hangs on this, also when a mod is long gone. So rows of mods change nothing of it: a type's rows
/// stay the game's own, and a member stays as the game has it; in a new row it has no value.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Field)]
public sealed class NotForModsAttribute : Attribute;

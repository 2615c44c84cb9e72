namespace Corvane.ResourceManager.Impl;

/// <summary>Puts the managers together: mods over what the game was shipped with.</summary>
public static partial class ModFacadeInner;

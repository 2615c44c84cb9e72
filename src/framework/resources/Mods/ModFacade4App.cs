namespace Corvane.ResourceManager;

/// <summary>What the game may do with mods.</summary>
public static partial class ModFacade4App;

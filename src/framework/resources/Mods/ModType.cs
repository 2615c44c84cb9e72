namespace Corvane.ResourceManager;

/// <summary>The copies of a mod that there can be.</summary>
public enum ModType
{
    None = 0,

    /// <summary>In a folder that the program named.</summary>
    External = 1,

    /// <summary>In the player's folder of mods.</summary>
    Deployed = 2,

    /// <summary>The mod came with the program.</summary>
    Streamed = 3,

    /// <summary>Still in work.</summary>
    Configed = 4,
}

namespace Corvane.ResourceManager;

/// <summary>What an asset key leads to.</summary>
public enum KXAssetType
{
    None = 0,

    /// <summary>An asset in the game's own bundles.</summary>
    InnerAB = 1,

    /// <summary>A file of the game that is taken as it is.</summary>
    InnerRES = 2,

    /// <summary>An asset in a mod's bundles.</summary>
    ModAB = 3,

    /// <summary>A file of a mod that is taken as it is.</summary>
    ModRES = 4,

    /// <summary>Anything else of a mod: what describes and configures it.</summary>
    ModOther = 5,
}

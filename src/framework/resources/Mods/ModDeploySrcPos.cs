namespace Corvane.ResourceManager;

/// <summary>Where a mod comes from when it is deployed.</summary>
public enum ModDeploySrcPos
{
    /// <summary>Where it is authored.</summary>
    AssetsFolder = 0,

    /// <summary>The mod is built already, with its bundles.</summary>
    BuildDstFolder = 1,
}

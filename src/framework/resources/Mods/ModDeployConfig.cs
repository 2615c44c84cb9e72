namespace Corvane.ResourceManager;

public static class ModDeployConfig
{
    /// <summary>The names of a mod's bundles don't contain its own, which has a "#" that some shops refuse.</summary>
    public static bool SafeModFileName { get; set; }
}

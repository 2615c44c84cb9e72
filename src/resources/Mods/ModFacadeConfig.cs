namespace Corvane.ResourceManager;

public static class ModFacadeConfig
{
    /// <summary>The loader writes down which assets mods replace, for those who look for a mistake.</summary>
    public static bool DumpOverrideJson { get; set; } = true;
}

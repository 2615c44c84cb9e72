namespace Corvane.ResourceManager;

/// <summary>The switches of the loader. An option of the same name, with "RL_" before it, sets most of them at the start.</summary>
public static partial class ResourceLoaderConfig
{
    /// <summary>There are no mods: what the game was shipped with answers alone.</summary>
    public static bool ModDisabledCompileTime { get; set; }

    /// <summary>What is missing is a warning, not an error.</summary>
    public static bool NotFoundAsWarn { get; set; }

    public static bool? ExternalModFirstUD { get; set; }
    public static bool? StreamedModFirstUD { get; set; }

    /// <summary>The files of mods aren't compared with their lists.</summary>
    public static bool DisableModManagerMD5Check { get; set; }

    /// <summary>They are read to the end for it.</summary>
    public static bool ModManagerMD5CheckSlowMode { get; set; }

    /// <summary>When all listed files are as they should be, the others go.</summary>
    public static bool RemoveExtraWhenCheckMOD5MD5OK { get; set; } = Option(nameof(RemoveExtraWhenCheckMOD5MD5OK));

    private static bool Option(string name) => KXRuntimeOptions.Has("RL_" + name);
}

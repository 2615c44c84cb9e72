namespace KXFrameWork.ConfigTable;

/// <summary>How the program loads a V4 file at boot.</summary>
public static class CTV4DefaultLoadArgs
{
    /// <summary>Keeps the rows that nobody has asked for yet.</summary>
    public static string DumpFile { get; set; } = PlatformAware.InTemp("CTV4Dump.bin");

    /// <summary>Looks for repeated texts if the file has no list of them.</summary>
    public static bool InternStrIfNoStrList { get; set; }

    /// <summary>Keeps the rows in memory instead.</summary>
    public static bool ForceLoadToMemory { get; set; }
}

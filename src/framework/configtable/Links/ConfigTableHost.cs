namespace KXFrameWork.ConfigTable;

/// <summary>What the tables need of libraries above them. The program sets it before it links them.</summary>
public static class ConfigTableHost
{
    /// <summary>Links what files of the program are read with.</summary>
    public static Action? LinkLibraries { get; set; }

    /// <summary>Lets others call the methods of a class.</summary>
    public static Action<Type>? ScanService { get; set; }

    /// <summary>Where files lie that somebody puts in place of shipped ones by hand.</summary>
    public static Func<string>? ManualHotPatchFolder { get; set; }
}

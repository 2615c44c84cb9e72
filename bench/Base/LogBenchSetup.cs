namespace Base.Bench;

/// <summary>The logging stack as a program has it, but without the console.</summary>
internal static class LogBenchSetup
{
    public static readonly IKXLogger Logger = Start();

    private static IKXLogger Start()
    {
        MLibSupportConfigWin.ProjectRoot = Directory.CreateTempSubdirectory("bench").FullName;
        XmlLogALiLogAdapter.Link();
        OrderedManualBootLoader.Do();
        File.WriteAllText(XmlLogConfigFile.ConfigFile, XmlLogConfigFile.DefaultXmlLogConfigFake.Replace("Console, File", "File"));
        return KXLogManager.GetLogger("Bench");
    }
}

namespace Corvane.ResourceManager;

/// <summary>What mods need to turn workbooks into tables, seen from the folder where the program was started.</summary>
public static class ModFacade4AppConfig
{
    public static string Excel2XMLToolPath { get; set; } = "Tools/KXXLS2XMLV2/QZXLS2XMLGV2.exe";

    /// <summary>What the tables look like.</summary>
    public static string RegV2Path { get; set; } = "data/regV2";
}

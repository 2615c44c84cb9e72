/*
 * Boots logging, type registration and the table library in a fresh temporary folder, and returns
 * the shared ConfigTable.Instance.
 */
using KXFrameWork.ConfigTable.Inner;
using MLib.Files;

namespace ConfigTables.Bench;

/// <summary>The tables of a program that logs to a file.</summary>
internal static class Tables
{
    public static ConfigTableBasic New()
    {
        MLibSupportConfigWin.ProjectRoot = Directory.CreateTempSubdirectory("bench").FullName;
        XmlLogALiLogAdapter.Link();
        OrderedManualBootLoader.Do();
        // Replace edits the default text so that it names only the file as log target.
        XmlLogConfigFile.ConfigFile.WriteAllText(XmlLogConfigFile.DefaultXmlLogConfigFake.Replace("Console, File", "File"));
        TDES.LocalInstance.InitIfNot("bench");
        Dorrin.Boot(DorrinContext.Default);
        Dorrin.AddAssemblies("bench", typeof(Skill).Assembly);
        PSolo<IKnowCTProtobufTypes>.Bind(KnowBaseBeanTypesImpl.Instance);
        return ConfigTable.Instance;
    }
}

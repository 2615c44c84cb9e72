using System.Diagnostics.CodeAnalysis;
using MLib.Files;

namespace Corvane.ResourceManager;

// Mods that the program keeps elsewhere.
public static partial class ModPathHelper
{
    /// <summary>The file with the name of a mod whose bundles have a stand-in for it.</summary>
    internal const string NameFile = "_modname.txt";

    private static (ExternalModDef? Def, string Error)[] rejected = [];

    /// <summary>The mods that were accepted. The list is never changed, only replaced.</summary>
    public static ExternalModDef[] ExternalModDefs { get; private set; } = [];

    public static List<(ExternalModDef? Def, string Error)> ErrorExternalModDefs => [.. rejected];

    public static List<string> ExternalModNamesRuntime =>
        [.. ExternalModDefs.Where(static def => def.DeployRoot.ExistsAsFolder()).Select(static def => def.ModName!)];

    public static List<string> ExternalModNamesBuildTime
    {
        get
        {
            KXEngineEnv.ThrowInNotInEditor("ExternalModNamesBuildTime");
            return [.. ExternalModDefs.Where(static def => def.SrcRoot.ExistsAsFolder()).Select(static def => def.ModName!)];
        }
    }

    public static bool IsExternalMod(string modName) => TryGetExternalModDef(modName.ToLowerInvariant()) is not null;

    /// <summary>Only by its name in lower case.</summary>
    public static ExternalModDef? TryGetExternalModDef(string modName) => Array.Find(ExternalModDefs, def => def.ModName == modName);

    public static bool TryGetExternalModDeployRoot(string modName, out string? path) =>
        (path = TryGetExternalModDef(modName)?.DeployRoot) is not null;

    /// <summary>
    /// Replaces the definitions; the loader takes them with its next restart. Those that can't be accepted are left out, see
    /// <see cref="ErrorExternalModDefs"/>.
    /// </summary>
    public static void SetExternalMods(IEnumerable<ExternalModDef?>? externalMods)
    {
        var authored = KXAppEngine.IsEditor && externalMods is not null
            ? AllModNamesBuildTime.Select(static name => name.ToLowerInvariant()).ToHashSet(StringComparer.Ordinal)
            : null;
        var (accepted, refused) = (new List<ExternalModDef>(), new List<(ExternalModDef?, string)>());
        foreach (var def in externalMods ?? [])
        {
            try
            {
                accepted.Add(CheckExternalModDef(authored, def));
            }
            catch (Exception e)
            {
                refused.Add((def, e.Message));
            }
        }
        (ExternalModDefs, rejected) = ([.. accepted], [.. refused]);
    }

    /// <summary>Returns the definition, or says what is wrong with it.</summary>
    /// <param name="allModNamesBuildTime">The mods authored in this project, in lower case; null outside an editor.</param>
    public static ExternalModDef CheckExternalModDef(IReadOnlySet<string>? allModNamesBuildTime, ExternalModDef? newMod)
    {
        Check(newMod is not null, "SetExtraMods中包含了NULl");
        Check(newMod.ModName is not null, "SetExtraMods中包含了ModName为NULL的定义");
        var name = newMod.ModName;
        Check(name.Visible(), $"SetExtraMods中包含了无效名称：[{name}]");
        Check(IsValidModName(name), $"SetExtraMods中包含了非法的MOD名称：[{name}]");
        Check(newMod.DeployRoot.Visible(), $"SetExtraMods中包含了没有DeployRoot的定义：[{name}]");
        var found = SmartGetModName(newMod.DeployRoot, name);
        Check(found == name, $"SetExtraMods中包含了错误的MOD名称：[{name}], 应该是[{found}]");
        if (allModNamesBuildTime is not null)
        {
            Check(!allModNamesBuildTime.Contains(name), $"SetExtraMods中包含了和缺省MODSrc冲突的名称：[{name}]");
            if (newMod.SrcRoot is { } source)
            {
                Check(source.ExistsAsFolder(), $"SetExtraMods中包含了不存在的路径：[{source}]");
                Check(!BeginsWith(source, AllModSrcRoot), $"SetExtraMods中包含了和缺省MODSrc冲突的路径：[{source}]");
            }
        }
        Check(!Array.Exists([AllModDeployRoot, AllModStreamedRoot, AllModDeployRootLegacy], root => BeginsWith(newMod.DeployRoot, root)),
            $"SetExtraMods中包含了和缺省MODDst冲突的路径：[{newMod.DeployRoot}]");
        return newMod;
    }

    /// <summary>The name that a deployed mod gives itself.</summary>
    /// <param name="defaultValue">For a mod without bundles, which has none.</param>
    public static string SmartGetModName(string modDeployRoot, string defaultValue)
    {
        Mini.ThrowNullIf(defaultValue, "SmartGetModName(defaultValue)");
        var (bundles, texts) = (modDeployRoot.Sub(DeployABSFolderName), modDeployRoot.Sub("Interface"));
        return !bundles.ExistsAsFolder() ? defaultValue
            : GetModNameFromABSIndex(bundles, texts, "_kxframework_resourceabindex.bundle")
                ?? GetModNameFromABSIndex(bundles, texts, "_kxframework_resourceabindex_v2.bundle") ?? defaultValue;
    }

    /// <summary>The name of the one index in a folder of bundles begins with that of the mod, or stands for what a text says.</summary>
    /// <returns>Null when there is no index.</returns>
    public static string? GetModNameFromABSIndex(string absFolder, string interfaceFolder, string fileEnds)
    {
        var files = absFolder.GetTopFiles("*" + fileEnds).Select(static file => file.Name).Where(name => name.EndsWithG(fileEnds)).ToList();
        if (files.Count == 0)
            return null;
        Mini.ThrowIfTrue(files.Count > 1, "MOD损坏，包含了多个索引AB包：[{0}]", string.Join(',', files));
        var name = files[0][..files[0].IndexOf(fileEnds, StringComparison.Ordinal)];
        if (name != ModAgent.NameStandIn)
            return IsValidModName(name) ? name : throw new Exception($"MOD损坏：名字错误. [{files[0]}]");
        var written = interfaceFolder.Sub(NameFile);
        Mini.ThrowIfFalse(written.ExistsAsFile(), "MOD损坏：找不到 _modname.txt. [{0}]", interfaceFolder);
        var text = written.ReadAllText();
        return IsValidModName(text) ? text : throw new Exception($"Mod损坏，名字错误[{text}] [{written}]");
    }

    private static void Check([DoesNotReturnIf(false)] bool condition, string error)
    {
        if (!condition)
            throw new ArgumentException(error);
    }

    private static bool BeginsWith(string path, string root) => path.FullPathG().StartsWith(root, StringComparison.OrdinalIgnoreCase);
}

/// <summary>A mod that lies in folders of the program's own choice.</summary>
public sealed class ExternalModDef
{
    /// <summary>In lower case, however it is written.</summary>
    public string? ModName
    {
        get;
        set => field = value?.ToLowerInvariant();
    }

    /// <summary>Where it is authored; only for an editor.</summary>
    public string? SrcRoot
    {
        get
        {
            KXEngineEnv.ThrowInNotInEditor("ExternalModDef.SrcRoot");
            return field;
        }
        set
        {
            KXEngineEnv.ThrowInNotInEditor("ExternalModDef.SrcRoot");
            field = value;
        }
    }

    public string? DeployRoot { get; set; }
}

using System.Diagnostics;
using System.Reflection;

namespace Mods;

/// <summary>A mod as its author has it, and what becomes of it.</summary>
internal sealed class ModProject
{
    private static readonly Dictionary<string, string> places = typeof(ModProject).Assembly
        .GetCustomAttributes<AssemblyMetadataAttribute>().Where(static one => one.Value is not null).ToDictionary(static one => one.Key, static one => one.Value!);

    private readonly string source, name, work, made;

    public ModProject(string folder)
    {
        source = folder.FullPathG();
        var file = source.Sub("Interface/_modname.txt");
        name = (file.TryReadAllText() ?? throw new InvalidDataException($"{file}: the mod's name belongs here")).Trim();
        if (!ModPathHelper.IsValidModName(name) || name != name.ToLowerInvariant())
            throw new InvalidDataException($"{file}: \"{name}\" should be like \"owner#name#1.0\", in small letters");
        work = KXAppEngine.InTemp("ModBuild").Sub(name);
        made = work.Sub("made").Sub(name);
    }

    /// <summary>Builds it in a folder of its own, as far as anything is new.</summary>
    /// <returns>What the author may want to know.</returns>
    public IReadOnlyList<string> Make()
    {
        if (source.GetAllFiles().FirstOrDefault(static file => file.Extension.ToLowerInvariant() is ".ttf" or ".otf") is { } font)
            throw new InvalidDataException($"{font.FullName}: the game takes no fonts from mods");
        var bundles = made.Sub(ModPathHelper.DeployABSFolderName).CreateDir();
        ModDeployTool.ModDeploy(source, made, ModDeploySrcPos.AssetsFolder, name);
        made.Sub("Rows").DelFolder();
        Run("ContentBuild", places["Content"], places["Game"], bundles, work.Sub("content.state"), source, name);
        var rows = bundles.Sub(KXEngineEnv.CEValuesABNameListVer);
        if (source.Sub("Rows").ExistsAsFolder())
            Run("Tables", "rows", source.Sub("Rows"), rows, places["Content"].Sub("Rows"));
        else
            rows.Delete();
        using var world = new World();
        world.Assets.OpenFolder(places["Game"].Sub("StreamingAssets"));
        var notes = new Replacements(name, source, [.. world.Assets.Keys], places["Content"]).Check();
        ModAgent.CreateMD5JsonByAuthor(name, made, null, "发布");
        return [.. notes, .. CheckBattles()];
    }

    /// <summary>Looks through fights as they are with the mod. What is wrong there costs a skill its effect, and not the mod its place.</summary>
    private IEnumerable<string> CheckBattles()
    {
        var agent = new ModAgent(name, modRoot: made);
        var all = new OverrideDict();
        all.LoadSingle(agent);
        var replaced = all.BaseToSubDict.Where(static pair => pair.Key.StartsWithG("Assets/BuildSource/BattleAssets/"))
            .Select(pair => (Key: pair.Key, File: source.Sub(pair.Value[agent.AssetKeyRoot.Length..]))).ToList();
        if (replaced.Count == 0)
            return [];
        var content = work.Sub("battles");
        foreach (var part in new[] { "Rows", "Host", "Assets/BuildSource/BattleAssets", "Assets/BuildSource/Battle" })
            places["Content"].Sub(part).MirrorFolderTo(content.Sub(part));
        foreach (var (key, file) in replaced)
            File.Copy(file, content.Sub(key), overwrite: true);
        try
        {
            Run("BattleTool", "check", content);
            return [];
        }
        catch (InvalidDataException e)
        {
            return [replaced.Aggregate(e.Message, (text, one) => text.Replace(content.Sub(one.Key), one.File, StringComparison.Ordinal))];
        }
    }

    /// <summary>Among the mods of the game on this machine.</summary>
    /// <exception cref="InvalidDataException">It needs another one, which isn't there: the game would leave it out.</exception>
    public string Install()
    {
        var needed = new ModAgent(name, modRoot: made).Requires.RequireMods;
        if (needed.Except(ModPathHelper.AllModNamesRuntime, StringComparer.OrdinalIgnoreCase).FirstOrDefault() is { } missing)
            throw new InvalidDataException($"{name} needs {missing}, which isn't among the mods of the game on this machine");
        ModDeployToolEx.ModDeployFromBuildDst2Game(name, made);
        return $"{name} is in {ModPathHelper.AllModDeployRoot}";
    }

    public string Pack(string archive)
    {
        new KXFastZip().ZipFolder(made.ParentFolder(), archive, null);
        return $"{name} is in {archive}";
    }

    private static void Run(string tool, params string[] args)
    {
        var info = new ProcessStartInfo("dotnet", [places[tool], .. args]) { RedirectStandardError = true, RedirectStandardOutput = true };
        using var process = Process.Start(info)!;
        _ = process.StandardOutput.ReadToEndAsync();
        var problems = process.StandardError.ReadToEnd();
        process.WaitForExit();
        if (process.ExitCode != 0)
            throw new InvalidDataException(problems.Trim());
    }
}

namespace Corvane.ResourceManager;

/// <summary>Which other mods a mod needs.</summary>
public sealed partial class RequiresInfo(string modName, IEnumerable<string> requires)
{
    public string ModName => modName;

    /// <summary>The mods that the mod names itself, each once.</summary>
    public IReadOnlyList<string> RequireMods { get; } = [.. requires.Distinct(StringComparer.Ordinal)];

    /// <summary>With those that they need in turn. Known once all mods were read together.</summary>
    public IReadOnlySet<string> AllRequireMods => Found ?? throw new Exception($"Mod[{ModName}].AllRequireMods尚未计算");

    public string Mod => ModName;
    public string Requires => string.Join(',', RequireMods);
    public string AllRequires => string.Join(',', AllRequireMods);

    internal IReadOnlySet<string>? Found { get; set; }
}

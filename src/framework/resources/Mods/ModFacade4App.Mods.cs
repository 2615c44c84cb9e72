namespace Corvane.ResourceManager;

// Which mods there are, and how they fit together.
public static partial class ModFacade4App
{
    public static List<ModAgent> AllModAgentsDeployed => ModPathHelper.AllModAgentRuntime;

    /// <summary>Only when mods were chosen one by one.</summary>
    public static List<ModAgent> AllModAgentsSelected =>
        [.. (IncludedMods ?? throw new ArgumentException("IncludedMods")).Select(static name => new ModAgent(name))];

    /// <summary>The mods that couldn't be accepted, and why.</summary>
    public static List<(ExternalModDef? Def, string Error)> ErrorExternalModDefs => ModPathHelper.ErrorExternalModDefs;

    public static void SetExternalMods(IEnumerable<ExternalModDef?>? extraMods) => ModPathHelper.SetExternalMods(extraMods);

    public static List<RequiresInfo> ReadAllRequires4View() => RequiresInfo.ReadAllRequires();
    public static List<RequiresInfo> ReadAllRequires4View(IEnumerable<string> selectedMods) => RequiresInfo.ReadAllRequires(selectedMods);

    /// <inheritdoc cref="RequiresInfo.AutoOrderMods4RuntimeLoad"/>
    public static List<string> AutoOrderMods4RuntimeLoad(IEnumerable<string> selectedMods) => RequiresInfo.AutoOrderMods4RuntimeLoad(selectedMods);

    /// <inheritdoc cref="RequiresInfo.CheckRequiresForRuntimeLoad"/>
    public static void CheckRequiresForRuntimeLoad(IEnumerable<string> selectedMods) => RequiresInfo.CheckRequiresForRuntimeLoad(selectedMods);

    public static OverrideDict Load4RuntimeDebugOnly(IReadOnlyCollection<string> modNames) => OverrideDict.Load4Runtime(modNames);

    /// <summary>After other mods were chosen, or their files changed: what is loaded stays, unless it comes from elsewhere now.</summary>
    /// <inheritdoc cref="ResourceLoaderCtrl.HalfRestartResourceLoader"/>
    public static void HalfRestartResourceLoader(string reason, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged = null) =>
        ResourceLoaderCtrl.HalfRestartResourceLoader(reason, OnAssetsChanged);
}

namespace Corvane.ResourceManager;

public static class ModFacadeConfig
{
    /// <summary>The loader writes down which assets mods replace, for those who look for a mistake.</summary>
    public static bool DumpOverrideJson { get; set; } = true;

    /// <summary>
    /// The beginnings of keys that no mod replaces or adds to: the question before anything is paid, and what it lies in, since whoever
    /// presses "no" there has to be sure of it; and the code that updates bring.
    /// </summary>
    public static IReadOnlyList<string> KeptAssets { get; set; } =
    [
        "Assets/BuildSource/Prefabs/UI/MessageBox.prefab",
        "Assets/BuildSource/Prefabs/UI/UIRoot.prefab",
        "Assets/BuildSource/Animations/UI/MessageBox/",
        "Assets/BuildSource/Patches/",
    ];
}

namespace Corvane.ResourceManager;

public static class ModFacadeConfig
{
    /// <summary>The loader writes down which assets mods replace, for those who look for a mistake.</summary>
    public static bool DumpOverrideJson { get; set; } = true;

    /// <summary>The beginnings of keys that no mod replaces or adds to: the code that updates bring.</summary>
    public static IReadOnlyList<string> KeptAssets { get; set; } = ["Assets/BuildSource/Patches/"];

    /// <summary>The beginnings of keys of what a battle is fought and shown with.</summary>
    public static IReadOnlyList<string> BattleAssets { get; set; } =
    [
        "Assets/BuildSource/Battle",
        "Assets/BuildSource/Prefabs/UI/RankPickPanel.prefab",
        "Assets/BuildSource/RoleModels/",
        "Assets/BuildSource/Skills/",
        "Assets/BuildSource/WeaponModels/",
        "Assets/Scenes/ABScenes/BattleScene",
        "Assets/Scenes/BattleScenes/",
    ];
}

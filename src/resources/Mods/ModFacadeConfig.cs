namespace Corvane.ResourceManager;

public static class ModFacadeConfig
{
    /// <summary>The loader writes down which assets mods replace, for those who look for a mistake.</summary>
    public static bool DumpOverrideJson { get; set; } = true;

    /// <summary>What asks before anything is paid. Its pictures stay the game's, too: on those of a mod "no" could read as "yes".</summary>
    public const string Question = "Assets/BuildSource/Prefabs/UI/MessageBox.prefab";

    /// <summary>
    /// The beginnings of keys that no mod replaces or adds to: the question before anything is paid, and what it lies in, since whoever
    /// presses "no" there has to be sure of it; where a password is written, and where settings are kept, which both outlast the mod; what
    /// asks for a name, which scripts can read; and the code that updates bring.
    /// </summary>
    public static IReadOnlyList<string> KeptAssets { get; set; } =
    [
        Question,
        "Assets/BuildSource/Prefabs/UI/UIRoot.prefab",
        "Assets/BuildSource/Prefabs/UI/LoginPanel.prefab",
        "Assets/BuildSource/Prefabs/UI/UserInfoPanel.prefab",
        "Assets/BuildSource/Prefabs/UI/InputMessagePanel.prefab",
        "Assets/BuildSource/Animations/UI/MessageBox/",
        "Assets/BuildSource/Patches/",
    ];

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

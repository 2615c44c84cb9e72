/*
 * Gathers the content paths as constants and maps bundle names to folders. Folders lists the
 * pairs, mostly from these constants; the first read of ABFolderDict trims them, hands them to
 * DefaultABDictFiller and keeps the result for later reads. NeedSkip decides by path alone which
 * scenes stay out of the bundles: those below Assets/Scenes/ that are neither battle scenes nor
 * listed in _ValidScenes.
 */
using Corvane.ResourceManager;
using MLib.Files;

namespace K7Engine;

/// <summary>Where the game's content lies, and which folder each bundle holds.</summary>
public static class ConStr
{
    /// <summary>
    /// Lies in the folder of ConfigPath but is written out in full, so moving that folder means
    /// changing both. As constants are copied into the assemblies that use them, those must be
    /// rebuilt after a change.
    /// </summary>
    public const string XmlLogConfigAssetPath = "Assets/BuildSource/Configs/XmlLogDefault.xml";
    /// <summary>
    /// The folder of the bundle "uiprefabs"; the bundle "prefabs" holds BattleTemplatePath instead.
    /// </summary>
    public const string TemplatePath = "Assets/BuildSource/Prefabs/";
    /// <summary>
    /// Lies within TemplatePath and has no entry of its own in Folders.
    /// </summary>
    public const string UIPath = "Assets/BuildSource/Prefabs/UI/";
    /// <summary>
    /// Not below Assets/, and not in the list of Folders.
    /// </summary>
    public const string YamlAssetsPath = "data/YamlAssets/";
    public const string BuildSourcePath = "Assets/BuildSource/";
    public const string CodePatchPath = "Assets/BuildSource/Patches/";
    public const string ConfigPath = "Assets/BuildSource/Configs/";
    public const string IconPath = "Assets/BuildSource/Icons/";
    public const string ItemIconPath = "Assets/BuildSource/Icons_Items/";
    /// <summary>
    /// Has the same value as SkillsPath, so change both together; the bundle "skills" takes its
    /// folder from this one.
    /// </summary>
    public const string SkillPath = "Assets/BuildSource/Skills/";
    public const string SkillsPath = "Assets/BuildSource/Skills/";
    public const string BattleIndicatorPath = "Assets/BuildSource/Battle/Indicator/";
    public const string BattleboxDatasetPath = "Assets/BuildSource/Battle/BattleBoxDataset/";
    public const string BattleBoxPath = "Assets/BuildSource/Battle/BattleBox/";
    public const string BattleTemplatePath = "Assets/BuildSource/Battle/Prefabs/";
    public const string RoleModelAssetPath = "Assets/BuildSource/RoleModelAssets/";
    public const string RoleModelPath = "Assets/BuildSource/RoleModels/";
    public const string FGUIPath = "Assets/BuildSource/FGUI/";
    public const string BattleCardCoverPath = "Assets/BuildSource/CardCover/";
    public const string TutorialImagePath = "Assets/BuildSource/TutorImages/";
    public const string TempBGPath = "Assets/BuildSource/TempBG/";
    public const string RoguelikePath = "Assets/BuildSource/RogueLike/";
    public const string EnvironmentPath = "Assets/Enviornment/";
    public const string ShaderPath = "Assets/K7Shaders/";
    public const string ShaderPath1 = "Assets/BuildSource/Shader/";
    public const string RoleTemplatesPath = "Assets/BuildSource/RolePrefabs/";
    public const string AnimationsPath = "Assets/BuildSource/Animations/";
    public const string ModelPath = "Assets/Character/";
    /// <summary>
    /// Also the parent of the Indicator, BattleBoxDataset, BattleBox and Prefabs folders, which
    /// have bundles of their own. A file there lies below two listed folders, so a search by prefix
    /// has to choose the longer one to find the narrower bundle.
    /// </summary>
    public const string BattlePath = "Assets/BuildSource/Battle/";
    public const string BFItemPath = "Assets/BuildSource/WeaponModels/BFItem/";
    public const string BattleResourcePath = "Assets/BuildSource/BattleResource/";
    public const string BattleEffectPath = "Assets/BuildSource/BattleEffects/";
    public const string BattleAssetsPath = "Assets/BuildSource/BattleAssets/";
    /// <summary>
    /// Used twice: as the folder of the bundle "battlescenes" and as the prefix that NeedSkip lets
    /// through. A new scene below it needs no entry in _ValidScenes.
    /// </summary>
    public const string BattleScenesPath = "Assets/Scenes/BattleScenes/";
    public const string AVGEventGraphPath = "Assets/BuildSource/EventsGraph/AVG/";
    public const string NamesPath = "Assets/BuildSource/names.txt";
    /// <summary>
    /// A single file within HeadAvataPath, so it moves with that folder.
    /// </summary>
    public const string HEADAVATA_TEMPLATE_XML = "Assets/BuildSource/HeadAvata/avatas.xml";
    public const string HeadAvataPath = "Assets/BuildSource/HeadAvata/";
    public const string HeadIconPath = "Assets/BuildSource/HeadIcon/";
    public const string HeadAvataNewPath = "Assets/BuildSource/HeadAvataNew/";
    public const string HeadAvataBodyPath = "Assets/BuildSource/HeadAvataBodys/";
    public const string CharacterPath = "Assets/BuildSource/Character/";
    public const string RoleHeadUI = "Assets/BuildSource/Prefabs/RoleHeadUI.prefab";
    public const string MiniHeadUI = "Assets/BuildSource/Prefabs/MiniHeadUI.prefab";
    /// <summary>The heads that women may have, by number.</summary>
    public const string EnabledFemaleHeadAvata = "5,6,7,8,9,10,11";

    /// <summary>
    /// Compared as whole paths, case and extension included. A scene added to ABScenes is skipped
    /// by NeedSkip until its path stands here, even though the bundle "needscene" covers that
    /// folder.
    /// </summary>
    private static readonly HashSet<string> _ValidScenes =
    [
        $"Assets/Scenes/ABScenes/BattleScene{Scene.Extension}", $"Assets/Scenes/ABScenes/Hotfix{Scene.Extension}",
        $"Assets/Scenes/ABScenes/MainScene{Scene.Extension}", $"Assets/Scenes/ABScenes/BattleTest_Auto{Scene.Extension}",
    ];

    /// <summary>
    /// Null until ABFolderDict is first read.
    /// </summary>
    private static Dictionary<string, string>? _ABFolderDict;

    /// <summary>The templates whose copies are used again, and how many of them there may be.</summary>
    public static KXTemplatePoolConfig[] TemplatePoolConfig { get; } = [];

    /// <summary>Bundles that belong to none of the folders.</summary>
    public static IReadOnlyList<string> AdditionalABs { get; } =
    [
        "bigmapnewlocationeffect", "bullythepeople", "headavatabody.allbodys", "pulloutsword", "redshowtime",
        "runintomisstao", "steponthejourney", "threefakeheros", "values.zip", "tilemaps.zip",
    ];

    /// <summary>The folder of each bundle, without a separator at its end.</summary>
    public static Dictionary<string, string> ABFolderDict
    {
        get
        {
            // Built only once. Callers get the dictionary itself, not a copy, so an entry that one
            // of them changes is changed for all.
            if (_ABFolderDict is null)
            {
                // Trimming gives entries one form, whether or not Folders wrote a separator:
                // "configs" becomes Assets/BuildSource/Configs, and "needscene", written without
                // one, stays as it is.
                _ABFolderDict = Folders().ToDictionary(pair => pair.Key, pair => pair.Value.RemoveDirEndTag());
                // Runs after the trimming, so values that the filler puts in aren't trimmed here
                // and should come without a separator at the end. The field is already set, so a
                // read of ABFolderDict from within the filler gets this same dictionary instead of
                // building another.
                DefaultABDictFiller.Do(_ABFolderDict);
            }
            return _ABFolderDict;
        }
    }

    /// <summary>A scene that isn't shipped in a bundle.</summary>
    public static bool NeedSkip(string path) =>
        path.StartsWithG("Assets/Scenes/") && !path.StartsWithG(BattleScenesPath) && !_ValidScenes.Contains(path);

    /// <summary>
    /// Makes a new dictionary at each call, which the getter copies. Entries are set by index, so a
    /// bundle name written twice doesn't throw: the later folder silently replaces the earlier one.
    /// Not each value is a folder: "startscene" and "runningscene" name single scene files.
    /// </summary>
    private static Dictionary<string, string> Folders() => new()
    {
        ["configs"] = ConfigPath,
        ["prefabs"] = BattleTemplatePath,
        ["uiprefabs"] = TemplatePath,
        ["musics"] = "Assets/BuildSource/Musics/",
        ["audios"] = "Assets/BuildSource/Audios/",
        ["icons"] = IconPath,
        ["items"] = ItemIconPath,
        ["soundeffects"] = "Assets/BuildSource/SoundEffect/",
        ["character"] = CharacterPath,
        ["headavata"] = HeadAvataPath,
        ["headavata_new"] = HeadAvataNewPath,
        ["headavatabody"] = HeadAvataBodyPath,
        ["battleboxdataset"] = BattleboxDatasetPath,
        ["battleindicator"] = BattleIndicatorPath,
        ["battlecardcover"] = BattleCardCoverPath,
        ["fgui"] = FGUIPath,
        ["fonts"] = "Assets/BuildSource/Fonts/",
        ["avgbg"] = "Assets/BuildSource/AVGBackground/",
        ["avghead"] = "Assets/BuildSource/AVGHeadavatar/",
        ["newui"] = "Assets/BuildSource/UIResource/",
        ["headicon"] = HeadIconPath,
        ["battlebox"] = BattleBoxPath,
        ["lua"] = "Assets/BuildSource/lua/",
        ["tutorimage"] = TutorialImagePath,
        ["shader"] = ShaderPath,
        ["shader1"] = ShaderPath1,
        ["roleprefab"] = RoleTemplatesPath,
        ["animations"] = AnimationsPath,
        ["model"] = ModelPath,
        ["skills"] = SkillPath,
        ["battle"] = BattlePath,
        ["bfitem"] = BFItemPath,
        ["battleresource"] = BattleResourcePath,
        ["battleassets"] = BattleAssetsPath,
        ["battlescenes"] = BattleScenesPath,
        ["avgevent"] = AVGEventGraphPath,
        ["tempbg"] = TempBGPath,
        ["roguelike"] = RoguelikePath,
        ["needscene"] = "Assets/Scenes/ABScenes",
        ["tempbattleshader"] = "Assets/PlugIns/Battle/trail/shader/",
        ["startscene"] = "Assets/Scenes/Start" + Scene.Extension,
        ["runningscene"] = "Assets/Scenes/RunningScene" + Scene.Extension,
        ["patches"] = CodePatchPath,
    };
}

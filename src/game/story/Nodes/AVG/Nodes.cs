using ZiruZudidu;

namespace Scripts.GameMap.EventsGraph;

/// <summary>Here a story in pictures begins.</summary>
public sealed class AVGNodeOnTrigger : K7NodeOnTrigger;

/// <summary>Somebody speaks.</summary>
public sealed class AVGNode : K7SimpleNode
{
    public AVGRoleSetting? RoleConfig;

    /// <summary>He is seen before the background, and stays there.</summary>
    public bool ShowModel;

    /// <summary>0 to 2.</summary>
    public int ModelPos;
    public string Content = "";

    protected internal override Task DoExecute()
    {
        if (ShowModel && RoleConfig is not null)
            AVGNovel.ShowModel(RoleConfig, ModelPos);
        return AVGNovel.Say(new() { m_Role = RoleConfig, m_Content = Content, m_IsAside = RoleConfig is null });
    }
}

/// <summary>One line. Who speaks is either somebody known, or just a name.</summary>
public sealed class AVGNodeSingleDialog
{
    private const string Characters = "Assets/BuildSource/Character/", DefaultHead = "默认";

    public AVGRoleSetting? m_Role
    {
        get;
        set
        {
            field = value;
            if (value is null)
                m_Posture = "";
            else
                m_RoleName = "";
        }
    }

    public string m_RoleName
    {
        get;
        set
        {
            field = value;
            if (!string.IsNullOrEmpty(value))
                m_Role = null;
        }
    } = "";

    public Sprite? m_RoleHead { get; set; }
    public string m_Content { get; set; } = "";

    /// <summary>The narrator speaks.</summary>
    public bool m_IsAside { get; set; }
    public string m_Posture { get; set; } = "";

    /// <summary>
    /// As the window of films knows him. Without a portrait of his own he has the one that is called like him, unless he is
    /// seen anyway.
    /// </summary>
    internal RoleDialogConfigAsset Speaker(bool isSeen)
    {
        var name = m_Role?.Name ?? m_RoleName;
        var head = m_RoleHead ?? (isSeen ? null : World.Current.Assets.Find<Sprite>($"{Characters}{name}.png"));
        return new() { Name = name, ShowName = name, Heads = head is null ? [] : [new() { Name = DefaultHead, Head = head }] };
    }
}

/// <summary>The player chooses; each answer leads on its own way.</summary>
public sealed class AVGSelectNode : K7BaseNode
{
    [OutPort] public string[] m_Options = [];

    public override async Task<Node?> Play() => FirstNodeOfPort($"{nameof(m_Options)} {await AVGNovel.Ask(m_Options)}");
}

/// <summary>Another picture behind those who speak.</summary>
public sealed class AVGSetBGNode : K7SimpleNode
{
    public const string BGFolder = "Assets/BuildSource/AVGBackground/";

    public Sprite? BackGroundSprite;

    /// <summary>Seconds for which the story waits.</summary>
    public float Time;

    /// <summary>Nothing of before stays.</summary>
    public bool ClearAll;

    protected internal override Task DoExecute() => AVGNovel.ShowBackground(BackGroundSprite, Time, ClearAll);
}

/// <inheritdoc/>
public sealed class AVGGeneralActNode : ActNode<AVGGeneralNode>
{
    /// <summary>For authors: makes an item of its own for each line of a talk.</summary>
    public void ConvertDialogListToSingleDialog() =>
        m_Items = [.. m_Items.SelectMany(item => item.CurrentItem() is AVGDialogItem talk ? talk.m_Dialogs.Select(AVGGeneralNode.Of) : [item])];
}

/// <inheritdoc/>
public sealed class AVGGeneralNode : ChosenItem
{
    private const string SingleDialog = "单句对白";

    private static readonly Dictionary<string, Func<AVGGeneralNode, BaseItem>> kinds = new()
    {
        ["对白"] = item => item.m_Dialog,
        ["单次动作"] = item => item.m_SingleAnim,
        ["切换音效"] = item => item.m_PlaySE,
        ["切换音乐"] = item => item.m_PlayBGM,
        ["表情符号"] = item => item.m_Emotion,
        ["UI控制"] = item => item.m_UIControl,
        ["震动"] = item => item.m_Shake,
        ["设置遮罩"] = item => item.m_SetCover,
        [SingleDialog] = item => item.m_SingleDialog,
        ["黑屏文字"] = item => item.m_ScreenText,
    };

    public AVGDialogItem m_Dialog = new();
    public AVGSingleAnimItem m_SingleAnim = new();
    public AVGPlaySEItem m_PlaySE = new();
    public AVGPlayBGMItem m_PlayBGM = new();
    public AVGEmotionItem m_Emotion = new();
    public AVGUIControlItem m_UIControl = new();
    public AVGShakeItem m_Shake = new();
    public AVGSetCoverItem m_SetCover = new();
    public AVGDialogSingleItem m_SingleDialog = new();
    public AVGScreenTextItem m_ScreenText = new();

    /// <summary>What authors can choose from.</summary>
    public static IEnumerable<string> GetAllTypeKeys() => kinds.Keys;

    public override BaseItem CurrentItem() => kinds[m_Type](this);

    internal static AVGGeneralNode Of(AVGNodeSingleDialog line) => new() { m_Type = SingleDialog, m_SingleDialog = new() { Dialog = line } };
}

/// <summary>The story in pictures is over: the map is seen again.</summary>
public sealed class AVGEndNode : K7SimpleNode
{
    protected internal override Task DoExecute()
    {
        AVGNovel.Close();
        return Task.CompletedTask;
    }
}

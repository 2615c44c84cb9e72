namespace Scripts.GameMap.EventsGraph;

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

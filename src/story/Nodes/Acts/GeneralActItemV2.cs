namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class GeneralActItemV2 : ChosenItem
{
    private static readonly Dictionary<string, Func<GeneralActItemV2, BaseItem>> kinds = new()
    {
        ["对白"] = item => item.m_Dialog,
        ["单次动作"] = item => item.m_SingleAnim,
        ["循环动作"] = item => item.m_LoopAnim,
        ["移动"] = item => item.m_Move,
        ["瞬移"] = item => item.m_SetPos,
        ["显示隐藏"] = item => item.m_SetActive,
        ["转向"] = item => item.m_TurnTo,
        ["IK看向"] = item => item.m_IkLookAt,
        ["亮屏黑屏"] = item => item.m_ScreenSwitch,
        ["Timeline"] = item => item.m_Timeline,
        ["摄像机"] = item => item.m_VCam,
        ["表情符号"] = item => item.m_Emotion,
    };

    public DialogItem m_Dialog = new();
    public SingleAnimItem m_SingleAnim = new();
    public LoopAnimItem m_LoopAnim = new();
    public MoveItem m_Move = new();
    public SetPosItem m_SetPos = new();
    public SetActiveItem m_SetActive = new();
    public TurnToItem m_TurnTo = new();
    public IKLookAtItem m_IkLookAt = new();
    public ScreenSwitchItem m_ScreenSwitch = new();
    public PlayTimelineItem m_Timeline = new();
    public VCamItem m_VCam = new();
    public EmotionItem m_Emotion = new();

    /// <summary>What authors can choose from.</summary>
    public static IEnumerable<string> GetAllTypeKeys() => kinds.Keys;

    public override BaseItem CurrentItem() => kinds[m_Type](this);
}

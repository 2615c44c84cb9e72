/*
 * Plays staged scenes made of lists of items. In the newer form, GeneralActItemV2 holds one item
 * of each kind, m_Type selects the one that counts, and items find their objects through
 * SceneBindingOption. The older K7NodeGeneralAct selects by a stored number and finds objects by
 * string key in the map's SceneObjectBinding. Many item classes only tell a base step, such as
 * WalkStep or ClipOnceStep, which objects to use; others resolve them and call Staging.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeGeneralActV2 : ActNode<GeneralActItemV2>
{
    /// <summary>
    /// Without a current SceneObjectBindingV2 the whole node completes and runs no item, so a graph
    /// can pass through it on a map that lacks one.
    /// </summary>
    protected internal override Task DoExecute() => SceneObjectBindingV2.Current is null ? Task.CompletedTask : base.DoExecute();
}

/// <inheritdoc/>
public sealed class GeneralActItemV2 : ChosenItem
{
    /// <summary>
    /// The keys are the very texts held in m_Type, so renaming one cuts off graphs that stored the
    /// old text. The table is shared by all instances, hence each function takes the item to read
    /// from: "移动" returns that item's m_Move.
    /// </summary>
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

    /// <summary>
    /// A text that isn't in the table throws KeyNotFoundException, whereas the older
    /// GeneralActItem.Current gives null for an unknown number.
    /// </summary>
    public override BaseItem CurrentItem() => kinds[m_Type](this);
}

/// <summary>A whole scene, as older graphs write it: its items name objects by the keys of the map's <see cref="SceneObjectBinding"/>.</summary>
public sealed class K7NodeGeneralAct : K7SimpleNode
{
    public GeneralActItem[] m_Items = [];

    /// <summary>
    /// Looked up afresh on each read, so it follows the current world. When it is null,
    /// AllBindingKeys returns null but Find throws.
    /// </summary>
    public static SceneObjectBinding? TheBinding => World.Current.Scenes.Only<SceneObjectBinding>();

    /// <summary>What authors can choose from.</summary>
    public static List<string>? AllBindingKeys() => TheBinding?.GetAllKeys();

    public override async Task OnGraphTriggerFinished()
    {
        // Every item gets its turn in list order, each awaited before the next; one of unknown
        // type counts as already finished.
        foreach (var item in m_Items)
            await (item.Current?.OnGraphTriggerFinished() ?? Task.CompletedTask);
    }

    protected internal override async Task DoExecute()
    {
        // Strictly one after the other: an item that throws ends the scene there, and those after
        // it don't run.
        foreach (var item in m_Items)
            await (item.Current?.DoExecute() ?? Task.CompletedTask);
    }

    /// <summary>
    /// Only a missing binding throws here. Whatever the lookup gives for the key, null included,
    /// goes on to the step that asked.
    /// </summary>
    private static SceneObject? Find(string key) =>
        (TheBinding ?? throw new InvalidOperationException("There is no SceneObjectBinding")).GetBindingObject(key);

    public sealed class GeneralActItem
    {
        /// <summary>
        /// Selects the item in Current and must agree with the numbers in TypeOption: 2 is listed
        /// as "单次动作" and returns _singleAinm, while 4 returns null and the item is skipped.
        /// </summary>
        public int m_SetType;
        public EventsGraph.DialogItem _dialog = new();
        /// <summary>
        /// Inside this class MoveItem and SingleAnimItem mean the nested classes with string keys,
        /// which hide those of the same name in the namespace.
        /// </summary>
        public MoveItem _move = new();
        public SingleAnimItem _singleAinm = new();
        public DurateAnimItem _durateAnim = new();

        /// <summary>What authors can choose from, by the number that is stored.</summary>
        public static IReadOnlyList<(string Title, int Type)> TypeOption { get; } = [("对白", 0), ("移动", 1), ("单次动作", 2), ("连续动作", 3)];

        /// <summary>Null for a type that nobody knows.</summary>
        internal BaseItem? Current => m_SetType switch { 0 => _dialog, 1 => _move, 2 => _singleAinm, 3 => _durateAnim, _ => null };
    }

    public sealed class MoveItem : WalkStep
    {
        public string objKey = "";
        public string moveToStr = "";

        /// <summary>
        /// The key is resolved when the step reads this, not when the graph is loaded, so the map's
        /// binding must exist by then.
        /// </summary>
        private protected override SceneObject? Who => Find(objKey);
        private protected override SceneObject? Marker => Find(moveToStr);

        /// <summary>
        /// Ordinal search is case-sensitive, and an empty search text matches every item.
        /// </summary>
        public override bool ContainsKey(string key) => objKey.Contains(key, StringComparison.Ordinal) || moveToStr.Contains(key, StringComparison.Ordinal);
        public override bool NullCheck() => objKey.Length > 0 && moveToStr.Length > 0;
    }

    public sealed class SingleAnimItem : ClipOnceStep
    {
        public string m_DynamicMixerParentKey = "";
        public string m_HybridMixerKey = "";

        private protected override SceneObject? MixerObject => Find(m_HybridMixerKey);
        private protected override SceneObject? DynamicParent => Find(m_DynamicMixerParentKey);

        public override bool ContainsKey(string key) => m_HybridMixerKey.Contains(key, StringComparison.Ordinal);
        /// <summary>
        /// One of the two keys is enough here, whereas a move needs both of its keys.
        /// </summary>
        public override bool NullCheck() => m_HybridMixerKey.Length > 0 || m_DynamicMixerParentKey.Length > 0;
    }

    public sealed class DurateAnimItem : ClipLoopStep
    {
        public string m_HybridMixerKey = "";

        private protected override SceneObject? MixerObject => Find(m_HybridMixerKey);

        public override bool ContainsKey(string key) => m_HybridMixerKey.Contains(key, StringComparison.Ordinal);
        public override bool NullCheck() => m_HybridMixerKey.Length > 0;
    }
}

/// <inheritdoc/>
public sealed class DialogItem : qK7NodeDialogs
{
    public void Add() => m_Dialogs.Add(new());
}

/// <summary>A mood pops up over somebody.</summary>
public sealed class EmotionItem : BaseItem
{
    public Sprite? m_TagSprite;
    public SceneBindingOption m_Parent = new();
    public Vector3 m_Offset;
    public float m_Duration = 1.5f;

    /// <summary>The next item begins when it is gone.</summary>
    public bool m_IsBlock = true;

    /// <summary>
    /// An unresolved parent throws with the binding's text in the message instead of skipping the
    /// mood. Staging receives m_IsBlock and returns the task that the scene awaits.
    /// </summary>
    protected internal override Task DoExecute() =>
        Staging.ShowEmotion(m_TagSprite, m_Parent.TheFinalObj().OrThrow($"{m_Parent} to show a mood").Transform, m_Offset, m_Duration, m_IsBlock);

    public override bool NullCheck() => m_Parent.NullCheck();
}

/// <summary>Somebody looks at something without turning round; at nothing, when it isn't there.</summary>
public sealed class IKLookAtItem : BaseItem
{
    public SceneBindingOption m_Character = new();
    /// <summary>
    /// Starts at eye height, so that a target whose origin lies at its feet is looked at in the
    /// face unless authors change it.
    /// </summary>
    public Vector3 m_Offset = K7IKCharacter.EyeHeight;
    public SceneBindingOption m_LookAt = new();

    protected internal override Task DoExecute()
    {
        // One error covers two cases: the character isn't found, or it is found but carries no
        // K7IKCharacter.
        if (m_Character.TheFinalObj()?.Get<K7IKCharacter>() is not { } character)
            throw new InvalidOperationException(m_Character.m_BindingKey + "未找到或者未挂载K7IKCharacter");
        // A target that can't be resolved passes null, which is how an item makes the character
        // stop looking at something.
        character.SetLookAt(m_LookAt.TheFinalObj()?.Transform);
        character.offset = m_Offset;
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => m_Character.ContainsKey(key) || m_LookAt.ContainsKey(key);
    /// <summary>
    /// The target is left out because an empty one is a valid choice.
    /// </summary>
    public override bool NullCheck() => m_Character.NullCheck();
}

/// <inheritdoc/>
public sealed class LoopAnimItem : ClipLoopStep
{
    public SceneBindingOption m_Mixer = new();

    private protected override SceneObject? MixerObject => m_Mixer.TheFinalObj();

    public override bool NullCheck() => m_Mixer.NullCheck();
}

/// <inheritdoc/>
public sealed class MoveItem : WalkStep
{
    public SceneBindingOption m_Obj = new();
    public SceneBindingOption m_MoveTo = new();

    private protected override SceneObject? Who => m_Obj.TheFinalObj();
    private protected override SceneObject? Marker => m_MoveTo.TheFinalObj();

    public override bool ContainsKey(string key) => m_Obj.ContainsKey(key) || m_MoveTo.ContainsKey(key);
    /// <summary>
    /// Both ends are required: who walks, and the marker to walk to.
    /// </summary>
    public override bool NullCheck() => m_Obj.NullCheck() && m_MoveTo.NullCheck();
}

/// <inheritdoc/>
public sealed class PlayTimelineItem : K7NodePlayTimelineV2;

/// <summary>The map goes light, or black.</summary>
public sealed class ScreenSwitchItem : BaseItem
{
    public bool m_IsBright;

    protected internal override Task DoExecute() => Staging.SwitchScreen(m_IsBright);
}

/// <inheritdoc/>
public sealed class SetActiveItem : K7NodeSetActiveV2;

/// <summary>Puts something on a marker, looking the way it looks.</summary>
public sealed class SetPosItem : BaseItem
{
    public SceneBindingOption m_Obj = new();
    public SceneBindingOption m_Pos = new();

    protected internal override Task DoExecute()
    {
        // Both objects are resolved at this moment, so an earlier item that moved the marker
        // affects where this one puts things.
        Staging.Place(m_Obj.TheFinalObj(), m_Pos.TheFinalObj());
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => m_Obj.ContainsKey(key) || m_Pos.ContainsKey(key);
    public override bool NullCheck() => m_Obj.NullCheck() && m_Pos.NullCheck();
}

/// <inheritdoc/>
public sealed class SingleAnimItem : ClipOnceStep
{
    public SceneBindingOption m_DynamicMixerParent = new();
    public SceneBindingOption m_HybridMixer = new();

    private protected override SceneObject? MixerObject => m_HybridMixer.TheFinalObj();
    private protected override SceneObject? DynamicParent => m_DynamicMixerParent.TheFinalObj();

    public override bool ContainsKey(string key) => m_DynamicMixerParent.ContainsKey(key) || m_HybridMixer.ContainsKey(key);
    /// <summary>
    /// Either the mixer or the parent for a dynamic one will do, so this joins with "or" where the
    /// walking item uses "and".
    /// </summary>
    public override bool NullCheck() => m_DynamicMixerParent.NullCheck() || m_HybridMixer.NullCheck();
}

/// <inheritdoc/>
public sealed class TurnToItem : TurnStep
{
    public SceneBindingOption m_Character = new();
    public SceneBindingOption m_TurnTo = new();

    /// <summary>When the graph ends, he turns back.</summary>
    public bool returnToOriginDirection = true;

    private protected override SceneObject? Who => m_Character.TheFinalObj();
    private protected override SceneObject? Target => m_TurnTo.TheFinalObj();

    /// <summary>
    /// Runs from the graph's finish rather than at the end of the item, so he keeps facing the
    /// target through the items that follow. The inherited turn field carries the state between the
    /// two calls.
    /// </summary>
    public override Task OnGraphTriggerFinished() => returnToOriginDirection ? turn.Back() : Task.CompletedTask;
    public override bool ContainsKey(string key) => m_Character.ContainsKey(key) || m_TurnTo.ContainsKey(key);
    public override bool NullCheck() => m_Character.NullCheck() && m_TurnTo.NullCheck();
}

/// <summary>Switches a virtual camera on or off.</summary>
public sealed class VCamItem : BaseItem
{
    public SceneBindingOption m_VCam = new();
    public bool m_IsOn = true;

    protected internal override Task DoExecute()
    {
        Staging.SwitchCamera(m_VCam.TheFinalObj(), m_IsOn);
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => m_VCam.ContainsKey(key);
    public override bool NullCheck() => m_VCam.NullCheck();
}

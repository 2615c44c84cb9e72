/*
 * Plays a scene as a list of items, one after the other. Each item stores a type number and one
 * payload for each of the four known types, and Current picks the payload that the number stands
 * for. DoExecute and OnGraphTriggerFinished both walk m_Items in array order and pass the call on
 * to that payload. The payloads hold plain string keys, which Find turns into scene objects only
 * when a step asks for them.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>A whole scene, as older graphs write it: its items name objects by the keys of the map's <see cref="SceneObjectBinding"/>.</summary>
public sealed class K7NodeGeneralAct : K7SimpleNode
{
    public GeneralActItem[] m_Items = [];

    public static SceneObjectBinding? TheBinding => World.Current.Scenes.Only<SceneObjectBinding>();

    /// <summary>What authors can choose from.</summary>
    public static List<string>? AllBindingKeys() => TheBinding?.GetAllKeys();

    public override async Task OnGraphTriggerFinished()
    {
        // Each item is awaited before the next one gets its call.
        foreach (var item in m_Items)
            await (item.Current?.OnGraphTriggerFinished() ?? Task.CompletedTask);
    }

    protected internal override async Task DoExecute()
    {
        // An unknown type gives a null Current; the item then counts as done and the scene goes
        // on.
        foreach (var item in m_Items)
            await (item.Current?.DoExecute() ?? Task.CompletedTask);
    }

    /// <summary>
    /// Throws without a binding, where AllBindingKeys just gives null.
    /// </summary>
    private static SceneObject? Find(string key) =>
        (TheBinding ?? throw new InvalidOperationException("There is no SceneObjectBinding")).GetBindingObject(key);

    public sealed class GeneralActItem
    {
        /// <summary>
        /// With 1, only _move is played; what the other payloads hold is ignored.
        /// </summary>
        public int m_SetType;
        public EventsGraph.DialogItem _dialog = new();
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

        private protected override SceneObject? Who => Find(objKey);
        private protected override SceneObject? Marker => Find(moveToStr);

        /// <summary>
        /// Part of a key is enough, in exact case: "door" finds "door_left", but not "Door".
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
        /// One key of the two is enough, while MoveItem needs both.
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

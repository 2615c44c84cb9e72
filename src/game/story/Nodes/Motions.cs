/*
 * Tells the shared animation and turning steps which scene objects to work on. The subclasses of
 * ClipLoopStep, ClipOnceStep and TurnStep only answer that question through overridden properties
 * and leave the playing to their base. Some have InPort fields, read through GetInputValue; others
 * have SceneBindingOption fields, resolved by TheFinalObj. The two IK nodes do their own work:
 * they give a K7IKCharacter a target and an offset, and end at once.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimationDefault : ClipLoopStep
{
    [InPort] public HybridMixer? m_HybridMixer;

    /// <summary>
    /// A mixer that isn't there gives null here instead of throwing, so the base class has to deal
    /// with it.
    /// </summary>
    private protected override SceneObject? MixerObject => GetInputValue(nameof(m_HybridMixer), m_HybridMixer)?.Owner;
}

/// <inheritdoc/>
public sealed class K7NodeAnimationLoop : ClipLoopStep
{
    public SceneBindingOption m_HybridMixer = new();

    private protected override SceneObject? MixerObject => m_HybridMixer.TheFinalObj();
}

/// <inheritdoc/>
public sealed class K7NodeAnimationSingle : ClipOnceStep
{
    [InPort] public Transform? m_DynamicMixerParent;
    [InPort] public HybridMixer? m_HybridMixer;

    private protected override SceneObject? MixerObject => GetInputValue(nameof(m_HybridMixer), m_HybridMixer)?.Owner;
    private protected override SceneObject? DynamicParent => GetInputValue(nameof(m_DynamicMixerParent), m_DynamicMixerParent)?.Owner;
}

/// <inheritdoc/>
public sealed class K7NodeAnimationSingleV2 : ClipOnceStep
{
    public SceneBindingOption m_DynamicMixerParent = new();
    public SceneBindingOption m_HybridMixer = new();

    private protected override SceneObject? MixerObject => m_HybridMixer.TheFinalObj();
    private protected override SceneObject? DynamicParent => m_DynamicMixerParent.TheFinalObj();
}

/// <inheritdoc/>
public sealed class K7NodeCharacterLookAt : TurnStep
{
    [InPort] public Transform? character;
    [InPort] public Transform? lookAt;

    /// <summary>Kept with old graphs; the turn is always waited for.</summary>
    public bool isWait = true;

    private protected override SceneObject? Who => GetInputValue(nameof(character), character)?.Owner;
    private protected override SceneObject? Target => GetInputValue(nameof(lookAt), lookAt)?.Owner;
}

/// <summary>Somebody looks at something without turning round.</summary>
public sealed class K7NodeIKLookAt : K7SimpleNode
{
    [InPort] public K7IKCharacter? character;
    /// <summary>
    /// Written to the character on every run, so it replaces whatever offset an earlier node left
    /// there.
    /// </summary>
    public Vector3 offset = K7IKCharacter.EyeHeight;
    [InPort] public Transform? lookAt;

    protected internal override Task DoExecute()
    {
        var who = GetInputValue(nameof(character), character).Alive() ?? throw new InvalidOperationException("Nobody is there to look");
        // The target may be null and is passed on as it is; only the character is required.
        who.SetLookAt(GetInputValue(nameof(lookAt), lookAt));
        who.offset = offset;
        // Complete as soon as target and offset are set: the graph goes on without waiting for any
        // movement.
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="K7NodeIKLookAt"/>
public sealed class K7NodeIKLookAtV2 : K7SimpleNode
{
    public SceneBindingOption character = new();
    public Vector3 offset = K7IKCharacter.EyeHeight;
    public SceneBindingOption lookAt = new();

    protected internal override Task DoExecute()
    {
        // An object that isn't found and one without the component both end in this exception.
        var who = character.TheFinalObj()?.Get<K7IKCharacter>() ?? throw new InvalidOperationException($"{character} can't look at anything");
        // Unlike in K7NodeIKLookAt, the target is required. It is resolved before SetLookAt is
        // called, so a missing one leaves the character as it was.
        who.SetLookAt(lookAt.TheFinalObj().OrThrow($"{lookAt} to look at").Transform);
        who.offset = offset;
        return Task.CompletedTask;
    }
}

/// <inheritdoc/>
public sealed class K7NodeTurnTo : TurnStep
{
    public SceneBindingOption character = new();
    public SceneBindingOption lookAt = new();

    private protected override SceneObject? Who => character.TheFinalObj();
    private protected override SceneObject? Target => lookAt.TheFinalObj();
}

/// <inheritdoc/>
public sealed class K7NodeTurnToV3 : TurnStep
{
    /// <summary>What is connected doesn't count.</summary>
    [InPort] public SceneBindingOption character = new();
    public SceneBindingOption lookAt = new();

    /// <summary>
    /// Reads the field directly and not through GetInputValue, which is why a connection to the
    /// port has no influence.
    /// </summary>
    private protected override SceneObject? Who => character.TheFinalObj();
    private protected override SceneObject? Target => lookAt.TheFinalObj();
}

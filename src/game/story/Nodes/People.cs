namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimatorSetParam : AnimatorStep
{
    [InPort] public Animator? m_Animator;

    private protected override Animator? Animator => GetInputValue(nameof(m_Animator), m_Animator);
}

/// <inheritdoc/>
public sealed class K7NodeAnimatorSetParamV2 : AnimatorStep
{
    public SceneBindingOption m_Animator = new();

    private protected override Animator? Animator => m_Animator.TheFinalObj()?.Get<Animator>();
}

/// <inheritdoc/>
public sealed class K7NodeDestroyRoleWidget : TakeStep
{
    [InPort] public Transform? m_BindBone;

    private protected override SceneObject? Bone => GetInputValue(nameof(m_BindBone), m_BindBone)?.Owner;
}

/// <inheritdoc/>
public sealed class K7NodeDestroyRoleWidgetV2 : TakeStep
{
    public SceneBindingOption m_BindBone = new();

    private protected override SceneObject? Bone => m_BindBone.TheFinalObj();
}

/// <inheritdoc/>
public sealed class K7NodeGenerateRoleWidget : GiveStep
{
    [InPort] public Transform? m_BindBone;

    private protected override Transform? Bone => GetInputValue(nameof(m_BindBone), m_BindBone);
}

/// <inheritdoc/>
public sealed class K7NodeGenerateRoleWidgetV2 : GiveStep
{
    public SceneBindingOption m_BindBone = new();

    private protected override Transform Bone => m_BindBone.TheFinalObj().OrThrow($"{m_BindBone} to hang it on").Transform;
}

/// <summary>From now on the player is somebody whom another node gives; what is stored here doesn't count.</summary>
public sealed class K7NodeSetPlayer : PlayerStep
{
    [InPort] public K7ScenePlayer? m_Player;

    private protected override K7ScenePlayer? Player => GetInputValue<K7ScenePlayer>(nameof(m_Player));
}

/// <summary>How fast the player walks from now on, in units a second.</summary>
public sealed class K7NodeSetPlayerSpeed : K7SimpleNode
{
    public float m_Speed = 6;

    protected internal override async Task DoExecute()
    {
        K7PlayerInputControl? control = null;
        // The control comes a little later than the map. With the map, the wait ends too.
        var scene = World.Current.Scenes.Active;
        await Frame.Until(() => (control = World.Current.Scenes.First<K7PlayerInputControl>()) is not null || !scene.IsLoaded);
        control?.speed = m_Speed;
    }
}

/// <inheritdoc/>
public sealed class K7NodeSetPlayerV2 : PlayerStep
{
    public SceneBindingOption m_Player = new();

    private protected override K7ScenePlayer? Player => m_Player.TheFinalObj()?.Get<K7ScenePlayer>();
}

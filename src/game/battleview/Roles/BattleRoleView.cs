using K7.BattleGUI.BattleGrid;
using K7.BattleGUI.BattleIndicator;
using K7.BattleSystem;

namespace K7.BattleGUI;

/// <summary>Somebody on the field: the model, how it moves, and all that is shown about him.</summary>
public sealed partial class BattleRoleView : Component
{
    /// <summary>Models are made for closer views.</summary>
    private const float ModelScale = 0.8f;

    /// <summary>Room between the head and the status bar, in units of the canvas.</summary>
    private const float BarDistance = 10;

    /// <summary>Half the width of a figure, as a share of its height.</summary>
    private const float HalfWidth = 0.25f;

    /// <summary>Where faces are: from the top to the brow and the chin, and their width, as shares of the height.</summary>
    private const float Brow = 0.12f, Chin = 0.42f, FaceWidth = 0.26f;

    /// <summary>How high somebody who lies there reaches, as a share of his height, and how fast he gets there.</summary>
    private const float Lying = 0.4f, Falls = 4;

    /// <summary>From there on the bar of somebody who falls would cover those who stand.</summary>
    private const float BarGoes = 0.65f;

    /// <summary>Seconds in which somebody leaves.</summary>
    private const float Fades = 0.4f;

    private static readonly Color ownRim = Color.Parse("#F4ECD9E6"), enemyRim = Color.Parse("#FFD9C4E6");

    private SceneObject? model;
    private Transform? top;
    private float leaving, stature = 1;
    private bool isLost;

    private readonly Dictionary<string, SceneObject> buffEffects = [];

    public Animator m_Animator = null!;

    /// <summary>Holds the model.</summary>
    public SceneObject m_RoleModel = null!;

    public K7Character m_K7Character = null!;
    public HitReactionModule? m_HitReactionModule;

    /// <summary>Plays the timelines of skills on the model.</summary>
    public TimelordMixer m_TimelordMixer = null!;

    public CastDecal m_Indicator = null!;

    public AudioClip? m_HealSound;
    public AudioClip? m_ShieldSound;
    public AudioClip? m_StunSound;
    public AudioClip? m_DeathSound;

    [NotAuthored] public BattleRoleStatBar? m_RoleStatBar;

    public AudioSource m_AudioSource => Owner.GetOrAdd<AudioSource>();

    /// <summary>Puts a copy of a model in the place of the one before.</summary>
    public void ShowModel(SceneObject template, AnimationController? controller)
    {
        // Alone: effects that cling to him lie beside it.
        model.Alive()?.Destroy();
        model = template.Instantiate(m_RoleModel.Transform);
        model.Transform.LocalScale = Vector3.One * ModelScale;
        // One animator drives the model, whatever the model brings along for other places.
        if (model.Get<Animator>() is { } own)
            own.Enabled = false;
        if (controller is not null)
            m_Animator.Controller = controller;
        top = model.FindDeep("Top")?.Transform;
        Breadth = model.FindDeep("Shadow")?.Transform.LocalScale.x ?? 1;
        IdleAnim(1);
        m_K7Character.Init();
    }

    /// <summary>Own fighters and enemies have borders and bars of different colours.</summary>
    public void SetTeamSide(bool isOwn)
    {
        foreach (var figure in m_RoleModel.AllBelow<Figure>())
            figure.RimColor = isOwn ? ownRim : enemyRim;
        m_RoleStatBar.Alive()?.SetTeamSide(isOwn);
    }

    /// <summary>Makes the bar when there is none yet.</summary>
    public void ShowStatusBar()
    {
        // Things with a single point of life only look like fighters.
        if (RoleInfo is { MaxHp: 1 })
            return;
        if (m_RoleStatBar.IsGone() && Scenes.Only<UIRoot>() is { } root)
            m_RoleStatBar = World.Assets.Get<BattleRoleStatBar>("Assets/BuildSource/Battle/Prefabs/BattleRoleStatBar.prefab")?.Instantiate(root.m_InfoBarCanvas.Transform);
        m_RoleStatBar.Alive()?.Owner.Active = true;
        TellWhoHeIs();
        PlaceStatusBar();
    }

    public void HideStatusBar() => m_RoleStatBar.Alive()?.Owner.Active = false;

    /// <summary>Only bars that are seen follow.</summary>
    public void UpdateEnergy(float energy, float maxEnergy)
    {
        if (m_RoleStatBar.Alive() is { Owner.Active: true } bar)
            bar.SetEnergyVal(energy, maxEnergy);
    }

    /// <summary>Tells how far a dead hero is from coming back.</summary>
    public void ShowReviveBar() => m_RoleStatBar.Alive()?.EnableReviveBar(true);

    public void HideReviveBar() => m_RoleStatBar.Alive()?.EnableReviveBar(false);

    public void IdleAnim(int mode) => m_Animator.Alive()?.SetBool("IsIdle", mode != 0);

    public void StunAnim(int mode)
    {
        if (m_Animator.IsGone())
            return;
        if (mode != 0 && !m_Animator.GetBool("IsStun"))
            this.PlaySound(m_StunSound);
        m_Animator.SetBool("IsStun", mode != 0);
    }

    public void SpyMoveAnim(int mode) => m_Animator.Alive()?.SetBool("IsSpy", mode != 0);
    public void MoveAnim(float velocity) => m_Animator.Alive()?.SetFloat("Forward", velocity);

    /// <summary>Nobody strikes or walks any more.</summary>
    public void EndFight(bool hasWon)
    {
        MoveAnim(0);
        SpyMoveAnim(0);
        StunAnim(0);
        m_Animator.Alive()?.SetBool("IsGlad", hasWon);
    }

    /// <summary>He lies where he fell. Whoever can come back shows how far he is from that.</summary>
    public void ShowDeath(float posX, float posY, bool canRevive)
    {
        _isDead = true;
        Fall(true);
        this.PlaySound(m_DeathSound);
        if (RoleInfo is { IsSummon: true })
            HideStatusBar();
        else if (canRevive)
            ShowReviveBar();
        else
            isLost = true;
        Transform.StopTweens();
        ground = new(posX, 0, posY);
        Transform.Position = Stand;
    }

    public void ShowRevive()
    {
        _isDead = isLost = false;
        Fall(false);
        HideReviveBar();
    }

    /// <summary>Takes him off the field.</summary>
    public void Leave()
    {
        HideStatusBar();
        leaving = Fades;
    }

    /// <summary>Whether a point of the window shows him.</summary>
    public bool IsUnder(Vector2 pixels)
    {
        if (Camera.Main is not { } camera)
            return false;
        var (feet, head) = (camera.ToScreen(Transform.Position), HeadOnScreen(camera));
        var height = head.y - feet.y;
        return pixels.y >= feet.y && pixels.y <= head.y && MathF.Abs(pixels.x - feet.x) < height * HalfWidth;
    }

    private void Fade()
    {
        if (leaving <= 0)
            return;
        leaving -= Time.Delta;
        if (leaving > 0)
            m_K7Character.Alive()?.SetOpacity(leaving / Fades);
        else
            Owner.Destroy();
    }

    // What happens in this frame moves the role first.
    protected override void OnLateUpdate()
    {
        stature += ((_isDead ? Lying : 1) - stature) * MathF.Min(1, Time.Delta * Falls);
        ShowLife();
        if (isLost && stature < BarGoes)
            HideStatusBar();
        PlaceStatusBar();
    }

    protected override void OnDestroyed() => m_RoleStatBar.Alive()?.Owner.Destroy();

    private void Fall(bool isDead)
    {
        IdleAnim(isDead ? 0 : 1);
        StunAnim(0);
        m_Animator.Alive()?.SetBool("IsDead", isDead);
    }

    private void PlaceStatusBar()
    {
        if (m_RoleStatBar.Alive() is not { Owner.Active: true } bar || Camera.Main is not { } camera || bar.Owner.GetAbove<Canvas>() is not { } canvas)
            return;
        var (feet, head) = (canvas.FromPixels(camera.ToScreen(Transform.Position)), canvas.FromPixels(HeadOnScreen(camera)));
        var height = _isDead ? 0 : head.y - feet.y;
        bar.Place(
            head + new Vector2(0, BarDistance),
            new(head.x - height * FaceWidth / 2, head.y - height * Chin, height * FaceWidth, height * (Chin - Brow)));
    }

    /// <summary>Figures stand upright on the screen, not in the world.</summary>
    private Vector3 HeadOnScreen(Camera camera)
    {
        var height = top is null ? 0 : (top.Position.y - Transform.Position.y) * stature;
        return camera.ToScreen(Transform.Position + camera.Transform.Up * height);
    }

    // What he does, and what clings to him.

    /// <summary>Plays a skill on his body. Nothing happens when there is no such timeline.</summary>
    /// <param name="isUnscaledTime">In bullet time, when nothing else moves.</param>
    public void PlayTimeline(string? timeline, bool isUnscaledTime)
    {
        if (!string.IsNullOrEmpty(timeline) && World.Assets.Get<Timeline>($"{BattleViewCachePool.Skills}{timeline}.playable") is { } motion)
            TimelineTools.Play(m_TimelordMixer, motion, 0.1f, 0.3f, isUnscaledTime, m_Animator.Owner);
    }

    public void StopTimeline() => TimelineTools.StopAll(m_TimelordMixer);

    /// <summary>Lasts until the battle says that the buff is gone: only the battle knows when its time passes.</summary>
    public void ShowBuffEffect(string buffKey)
    {
        if (!buffEffects.ContainsKey(buffKey) && BattleAssetLoader.Get<BuffAsset>(buffKey)?.EffectPath is { Length: > 0 } path
            && World.Assets.Get<SceneObject>(path) is { } template)
            buffEffects.Add(buffKey, PooledCopies.Take(template, m_RoleModel.Transform));
    }

    public void RemoveBuffEffect(string buffKey)
    {
        if (buffEffects.Remove(buffKey, out var effect))
            PooledCopies.Return(effect);
    }
}

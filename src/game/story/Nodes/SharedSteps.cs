namespace Scripts.GameMap.EventsGraph;

/// <summary>A piece of staging: a step of a graph, or one of several within a <see cref="K7NodeGeneralActV2"/>.</summary>
public abstract class BaseItem : K7SimpleNode
{
    /// <summary>For authors: whether it names all objects that it needs.</summary>
    public virtual bool NullCheck() => true;
}

/// <summary>A whole scene: one piece after the other.</summary>
public abstract class ActNode<TItem> : K7SimpleNode where TItem : ChosenItem
{
    public TItem[] m_Items = [];

    public override async Task OnGraphTriggerFinished()
    {
        foreach (var item in m_Items)
            await item.OnGraphTriggerFinished();
    }

    public override bool ContainsKey(string key) => Array.Exists(m_Items, item => item.ContainsKey(key));

    /// <summary>For authors: tells which items lack something.</summary>
    public bool NullCheck()
    {
        var complete = true;
        for (var i = 0; i < m_Items.Length; i++)
        {
            if (m_Items[i].NullCheck())
                continue;
            EngineConsole.Error($"第{i}个项：{m_Items[i].m_Type}有空key");
            complete = false;
        }
        return complete;
    }

    protected internal override async Task DoExecute()
    {
        foreach (var item in m_Items)
            await item.DoExecute();
    }
}

/// <summary>One piece of a whole scene: what its type says. What was written for other types is kept, and ignored.</summary>
public abstract class ChosenItem : BaseItem
{
    [NamedIn("Story.dll")] public string m_Type = "";

    public abstract BaseItem CurrentItem();

    public override Task OnGraphTriggerFinished() => CurrentItem().OnGraphTriggerFinished();
    public override bool ContainsKey(string key) => CurrentItem().ContainsKey(key);
    public override bool NullCheck() => CurrentItem().NullCheck();
    protected internal override Task DoExecute() => CurrentItem().DoExecute();
}

/// <summary>Somebody walks to a marker.</summary>
public abstract class WalkStep : BaseItem, IWalk
{
    private readonly Walk walk;

    protected WalkStep() => walk = new(this);

    public float speed { get; set; } = 2;
    public bool useAnimatorControllerMove { get; set; } = true;
    public AnimationClip? animationClip { get; set; }
    public float animationFadeTime { get; set; } = 0.25f;
    public bool waitUntilFinished { get; set; } = true;
    public bool rotateToMoveTag { get; set; } = true;
    public bool rotateToMoveTagDirection { get; set; } = true;
    public float rotateToMoveTagDuration { get; set; } = 0.5f;

    private protected abstract SceneObject? Who { get; }
    private protected abstract SceneObject? Marker { get; }

    /// <inheritdoc cref="Walk.HasWrongClip"/>
    public bool IsShowErrorAnimationClipLoop() => walk.HasWrongClip;

    public void BackToDefaultAnimation() => walk.Stop();

    protected internal override Task DoExecute() => walk.Go(Who, Marker);
}

/// <summary>Somebody turns to something, and back again when the graph ends.</summary>
public abstract class TurnStep : BaseItem
{
    private protected readonly Turn turn = new();

    private protected abstract SceneObject? Who { get; }
    private protected abstract SceneObject? Target { get; }

    public void BackToDefaultAnimation() => turn.BackToDefaultAnimation();

    public override Task OnGraphTriggerFinished()
    {
        turn.Back().Forget();
        return Task.CompletedTask;
    }

    protected internal override Task DoExecute() => turn.To(Who, Target);
}

/// <summary>Somebody plays a clip, until it ends or the graph does.</summary>
public abstract class ClipStep : BaseItem
{
    private protected readonly PlayedClip played = new();

    public AnimationClip? m_Clip;

    /// <summary>Seconds of a whole fade, up to 2.</summary>
    public float m_FadeTime = 0.25f;

    private protected abstract bool ShouldLoop { get; }

    /// <summary>For authors: another kind of step would suit this clip better.</summary>
    public bool IsShowInfo() => m_Clip is not null && m_Clip.Loops != ShouldLoop;

    /// <summary>For authors: the clip has no use for the other settings.</summary>
    public bool IsHideOption() => m_Clip is null || IsShowInfo();

    public void BackToDefaultAnimation() => played.BackToDefaultAnimation();

    public override Task OnGraphTriggerFinished()
    {
        BackToDefaultAnimation();
        return Task.CompletedTask;
    }
}

/// <summary>Somebody plays a clip once.</summary>
public abstract class ClipOnceStep : ClipStep
{
    /// <summary>The one who plays it was made while the graph ran: he is a child of something, called like his template.</summary>
    public bool m_IsDynamicMixer;
    public SceneObject? m_DynamicMixerTemplate;

    /// <summary>What comes next begins when the clip has ended.</summary>
    public bool m_WaitUntilFinished;

    private protected sealed override bool ShouldLoop => false;
    private protected abstract SceneObject? MixerObject { get; }
    private protected abstract SceneObject? DynamicParent { get; }

    public HybridMixer GetMixer() => m_IsDynamicMixer ? Staging.MixerOf(DynamicParent, m_DynamicMixerTemplate) : Staging.MixerOf(MixerObject);

    protected internal override async Task DoExecute()
    {
        var playing = played.PlayOnce(GetMixer(), m_Clip, m_FadeTime);
        if (m_WaitUntilFinished)
            await playing;
        else
            playing.Forget();
    }
}

/// <summary>Somebody plays a clip on and on, until the graph ends.</summary>
public abstract class ClipLoopStep : ClipStep
{
    /// <summary>From now on it is what he does by himself.</summary>
    public bool m_IsOverride;

    private protected sealed override bool ShouldLoop => true;
    private protected abstract SceneObject? MixerObject { get; }

    protected internal override Task DoExecute()
    {
        played.PlayOn(Staging.MixerOf(MixerObject), m_Clip, m_FadeTime, m_IsOverride);
        return Task.CompletedTask;
    }
}

/// <summary>Fires a trigger of somebody's animation controller.</summary>
public abstract class AnimatorStep : K7SimpleNode
{
    public string m_TriggerName = "";

    private protected abstract Animator? Animator { get; }

    protected internal override async Task DoExecute()
    {
        await Frame.Next();
        var animator = Animator.Alive() ?? throw new InvalidOperationException("There is no animator for " + m_TriggerName);
        if (animator.Get<HybridMixer>() is { } mixer)
        {
            mixer.Controller.KeepStateOnStop = true;
            await Frame.Next();
            mixer.Animator.SetTrigger(m_TriggerName);
            await Frame.Wait(mixer.Controller.FadeDuration);
        }
        else
        {
            animator.SetTrigger(m_TriggerName);
        }
        await Frame.End();
    }
}

/// <summary>Plays a timeline of the map to its end.</summary>
public abstract class TimelineStep : BaseItem
{
    public bool m_AutoLightScreen;
    public bool m_AutoBlackScreen;

    private protected abstract Director? Director { get; }

    protected internal override Task DoExecute() => Staging.PlayTimeline(() => Director, m_AutoLightScreen, m_AutoBlackScreen);
}

/// <summary>From now on the player is somebody else.</summary>
public abstract class PlayerStep : K7SimpleNode
{
    public bool m_HideCurrentPlayer;

    private protected abstract K7ScenePlayer? Player { get; }

    protected internal override Task DoExecute()
    {
        if (World.Current.Scenes.First<K7GameSceneConfig>() is not { } config)
        {
            Mini.Error("找不到K7GameSceneConfig，无法调用K7NodeSetPlayer");
            return Task.CompletedTask;
        }
        var (before, next) = (config.m_Player, Player.Alive() ?? throw new InvalidOperationException("Nobody is there to be the player"));
        config.DoSetPlayer(next);
        if (!before.IsGone() && before != next)
            before.Owner.Active = !m_HideCurrentPlayer;
        return Task.CompletedTask;
    }
}

/// <summary>Gives somebody something to carry.</summary>
public abstract class GiveStep : K7SimpleNode
{
    public SceneObject? m_WidgetPrefab;

    // Where it hangs on the bone.

    public Vector3 m_Offset;
    public Vector3 m_Rotate;
    public Vector3 m_Scale = Vector3.One;

    /// <summary>Null is the top of the scene.</summary>
    private protected abstract Transform? Bone { get; }

    protected internal override Task DoExecute()
    {
        var bone = Bone;
        var widget = m_WidgetPrefab.OrThrow("what to carry").Instantiate(bone);
        // By this name it is found again.
        widget.Name = m_WidgetPrefab!.Name;
        (widget.Transform.LocalPosition, widget.Transform.LocalEuler, widget.Transform.LocalScale) = (m_Offset, m_Rotate, m_Scale);
        return Task.CompletedTask;
    }
}

/// <summary>Takes away all that somebody carries of a kind.</summary>
public abstract class TakeStep : K7SimpleNode
{
    /// <summary>The template that it was made of; only the name counts.</summary>
    public SceneObject? m_RoleWidgetObject;

    private protected abstract SceneObject? Bone { get; }

    protected internal override Task DoExecute()
    {
        foreach (var child in Bone.OrThrow("on whom it hangs").Transform.Children.ToList())
        {
            if (child.Owner.Name == m_RoleWidgetObject.OrThrow("what to take away").Name)
                child.Owner.Destroy();
        }
        return Task.CompletedTask;
    }
}

namespace Scripts.GameMap;

/// <summary>Somebody walks to a marker because the story wants it. However that ends, he can walk by himself afterwards.</summary>
internal sealed class Walk(IWalk how)
{
    private const string Speed = "Speed";

    private HybridMixer? mixer;

    /// <summary>For authors: his legs would stop on the way.</summary>
    public bool HasWrongClip => how.animationClip is { Loops: false };

    public async Task Go(SceneObject? who, SceneObject? marker)
    {
        if (how.speed == 0)
        {
            Mini.Error("不允许设置速度为0！");
            return;
        }
        var walking = Go(who.OrThrow("who walks"), marker.OrThrow("where to").Transform);
        if (how.waitUntilFinished)
            await walking;
        else
            walking.Forget();
    }

    /// <summary>His legs rest.</summary>
    public void Stop()
    {
        if (mixer.IsGone())
            return;
        if (how.useAnimatorControllerMove)
            mixer.Animator.SetFloat(Speed, 0);
        else if (how.animationClip is not null)
            mixer.PlayDefault(how.animationFadeTime);
    }

    private async Task Go(SceneObject who, Transform marker)
    {
        using var held = new CharacterMoveHelper(who);
        var (place, way) = (marker.Position, Vector3.Distance(who.Transform.Position, marker.Position));
        mixer = who.Get<HybridMixer>();
        await MoveLegs();
        if (how.rotateToMoveTag && way > 0)
            who.Transform.LookAt(place);
        // Always at one pace: feet that slide over the ground look wrong.
        var arrived = await who.Transform.MoveTo(place, way / MathF.Abs(how.speed)).With(Ease.Linear);
        // Otherwise he is gone, or the story sent him elsewhere meanwhile.
        if (!arrived)
            return;
        Stop();
        if (how.rotateToMoveTagDirection && !marker.Owner.IsGone())
            await who.Transform.RotateTo(marker.Rotation, how.rotateToMoveTagDuration);
    }

    private async Task MoveLegs()
    {
        if (mixer is null)
            return;
        if (how.useAnimatorControllerMove)
        {
            mixer.PlayController();
            await Frame.End();
            mixer.Alive()?.Animator.SetFloat(Speed, how.speed);
        }
        else if (how.animationClip is { } clip)
        {
            var state = mixer.Play(clip, how.animationFadeTime);
            if (clip.Pace > 0)
                state.Speed = MathF.Abs(how.speed) / clip.Pace;
        }
    }
}

/// <summary>How authors let somebody walk to a marker.</summary>
internal interface IWalk
{
    /// <summary>Units a second.</summary>
    float speed { get; }

    /// <summary>His animation controller moves his legs, by its parameter "Speed"; otherwise <see cref="animationClip"/> does.</summary>
    bool useAnimatorControllerMove { get; }
    AnimationClip? animationClip { get; }
    float animationFadeTime { get; }

    /// <summary>The story goes on when he has arrived.</summary>
    bool waitUntilFinished { get; }

    /// <summary>He looks where he goes.</summary>
    bool rotateToMoveTag { get; }

    /// <summary>Whether the walker turns at the end the way that the marker looks.</summary>
    bool rotateToMoveTagDirection { get; }
    float rotateToMoveTagDuration { get; }
}

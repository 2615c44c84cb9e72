namespace Scripts.GameMap;

/// <summary>Something on a map that scripts can move: a gate opens, a bell swings.</summary>
public sealed class K7SceneAnimator : Component
{
    /// <summary>Known by their names.</summary>
    public List<AnimationClip> m_Clips = [];

    /// <summary>Made when it is first asked for, be it for a thing that nobody has seen yet.</summary>
    private HybridMixer _mixerComponent => field ??= Owner.GetOrAdd<HybridMixer>();

    /// <summary>The clip of that name; without a name, the first.</summary>
    public AnimationClip? GetClip(string? key) =>
        string.IsNullOrEmpty(key) ? m_Clips.FirstOrDefault() : m_Clips.SingleOrDefault(clip => clip.Name == key);

    /// <summary>Plays a clip once and stays in its last pose.</summary>
    /// <param name="callback">Called at its end.</param>
    /// <param name="reverse">From its end to its start.</param>
    /// <returns>Null when it has no such clip.</returns>
    public ClipState? PlayAnimation(string? animationName, Action? callback, bool reverse)
    {
        if (Show(animationName) is not { } state)
            return null;
        state.Speed = reverse ? -1 : 1;
        state.Ended = () =>
        {
            _mixerComponent.IsPaused = true;
            callback?.Invoke();
        };
        return state;
    }

    /// <summary>Shows one moment of a clip.</summary>
    /// <param name="time">0 is its start, 1 its end.</param>
    public void SetAnimationPose(string? animationName, float time)
    {
        if (Show(animationName) is { } state)
            (state.Speed, state.NormalizedTime) = (0, time);
    }

    private ClipState? Show(string? name)
    {
        if (GetClip(name) is not { } clip)
        {
            EngineConsole.Error($"找不到动作，object={Owner.Name}, key={name}");
            return null;
        }
        _mixerComponent.IsPaused = false;
        return _mixerComponent.Play(clip);
    }
}

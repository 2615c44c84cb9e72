namespace K7.BattleGUI;

/// <summary>
/// The timelines that somebody plays: one at a time takes his body. Whoever adds an entry to <see cref="Directors"/> takes it
/// away when its director stops.
/// </summary>
public sealed class TimelordMixer : Component
{
    private const float TidySeconds = 0.5f;

    private readonly Queue<TimelordDirector> _queue = [];
    private bool _playAll;

    /// <summary>The one that was started last.</summary>
    [NotAuthored]
    public TimelordDirector? Current { get => field.Alive(); set; }

    [NotAuthored] public Dictionary<Timeline, TimelordDirector> Directors { get; } = [];

    public bool IsTimelinePlaying => _queue.Count > 0 || Directors.Values.Any(static one => !one.IsGone() && one.IsPlaying);

    /// <summary>One that plays already begins anew. Without <paramref name="playImmediately"/> it waits for the one before it.</summary>
    public void Play(Timeline? timeline, bool playImmediately)
    {
        if (timeline is null)
        {
            EngineConsole.Info("Can't play a null timeline :)");
            return;
        }
        if (!Directors.TryGetValue(timeline, out var next))
        {
            EngineConsole.Info($"Timelord not found for Timeline {timeline.Name}");
            return;
        }
        _queue.Clear();
        if (Current is not { } current)
        {
            _queue.Enqueue(next);
        }
        else if (next == current && current.IsPlaying)
        {
            EngineConsole.Info($"Play called on already running timeline {next.Name}");
            current.Seek(0, current.m_BlendInDuration);
        }
        else if (playImmediately && current.IsPlaying)
        {
            current.Stop(current.m_BlendOutDuration);
            Start(next);
        }
        else
        {
            _queue.Enqueue(next);
        }
    }

    /// <summary>Plays everything that there is, one after another.</summary>
    public void PlayAll() => _playAll = true;

    public void RemoveDirector(Timeline asset)
    {
        if (Directors.Remove(asset, out var known) && !known.IsGone())
            known.Owner.Destroy();
    }

    protected override void OnUpdate()
    {
        if (_playAll)
        {
            _playAll = false;
            _queue.Clear();
            foreach (var one in Directors.Values)
                _queue.Enqueue(one);
        }
        if (_queue.Count == 0)
            return;
        if (Current is null or { IsPlaying: false } or { IsBlendingOut: true })
        {
            if (_queue.Dequeue() is var next && !next.IsGone())
                Start(next);
        }
        Tidy();
    }

    private void Start(TimelordDirector next)
    {
        Current = next;
        next.Play(next.m_BlendInDuration, next.m_BlendOutDuration, next.m_StartTime, next.m_EndTime, next.m_Speed);
    }

    /// <summary>Removes one that plays no more; those that wait for their turn stay.</summary>
    private void Tidy()
    {
        foreach (var (timeline, one) in Directors)
        {
            if (!one.IsGone() && (one.IsPlaying || _queue.Contains(one)))
                continue;
            one.Alive()?.Stop(TidySeconds);
            RemoveDirector(timeline);
            return;
        }
    }
}

namespace Engine;

/// <summary>Plays one state and fades out those before it.</summary>
internal sealed class StateBlend
{
    private readonly List<AnimationState> states = [];
    private float fadePerSecond;

    internal AnimationState? Top { get; private set; }

    /// <summary>A fade over the whole way takes <paramref name="seconds"/>; a state that is half there needs half of it.</summary>
    internal void Play(AnimationState next, float seconds)
    {
        var before = Top;
        if (before == next)
            return;
        Top = next;
        if (!states.Contains(next))
        {
            next.Weight = 0;
            states.Add(next);
        }
        fadePerSecond = seconds > 0 ? 1 / seconds : float.PositiveInfinity;
        if (seconds <= 0 || before is null)
        {
            foreach (var state in states)
                state.Weight = state == next ? 1 : 0;
        }
        before?.Interrupt();
    }

    /// <summary>Whether the state plays, or still fades out.</summary>
    internal bool Has(AnimationState state) => states.Contains(state);

    internal void Stop()
    {
        var before = Top;
        Top = null;
        states.Clear();
        before?.Interrupt();
    }

    internal void Advance(float seconds, Action<ClipEvent>? tell)
    {
        // What a state calls at its end may play the next one, which moves from the next frame on.
        var count = states.Count;
        for (var i = 0; i < count && i < states.Count; i++)
        {
            var state = states[i];
            var change = seconds > 0 ? fadePerSecond * seconds : 0;
            state.Weight = state == Top ? MathF.Min(1, state.Weight + change) : MathF.Max(0, state.Weight - change);
            state.Advance(seconds, state == Top ? tell : null);
        }
        for (var i = states.Count - 1; i >= 0; i--)
        {
            if (states[i].Weight <= 0 && states[i] != Top)
                states.RemoveAt(i);
        }
    }

    internal void Collect(List<ClipShare> into, float weight)
    {
        var total = 0f;
        foreach (var state in states)
            total += state.Weight;
        if (total <= 0)
            return;
        foreach (var state in states)
        {
            if (state.Weight > 0)
                state.Collect(into, weight * state.Weight / total);
        }
    }
}

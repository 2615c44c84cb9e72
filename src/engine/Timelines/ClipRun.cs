namespace Engine;

/// <summary>Where the head of a director is with respect to one clip. What the clip throws stays with it.</summary>
internal sealed class ClipRun(ClipBehaviour behaviour)
{
    internal TimelineClip Clip => behaviour.Clip;

    /// <summary>Whether the clip has begun and wasn't left yet.</summary>
    internal bool IsInside { get; private set; }

    /// <summary>Whether the clip has seen its end.</summary>
    internal bool HasEnded { get; set; }

    internal void Create() => Call(static behaviour => behaviour.OnCreated());

    internal void Enter()
    {
        if (IsInside)
            return;
        IsInside = true;
        Call(static behaviour => behaviour.OnPlay());
    }

    internal void Show(double position)
    {
        try { behaviour.OnFrame(position - Clip.Start); }
        catch (Exception e) { EngineConsole.Exception(e); }
    }

    internal void End()
    {
        HasEnded = true;
        Show(Clip.End);
        Call(static behaviour => behaviour.OnEnd());
    }

    internal void Leave()
    {
        if (!IsInside)
            return;
        IsInside = false;
        Call(static behaviour => behaviour.OnPause());
    }

    internal void Destroy()
    {
        Leave();
        Call(static behaviour => behaviour.OnDestroyed());
    }

    private void Call(Action<ClipBehaviour> callback)
    {
        try { callback(behaviour); }
        catch (Exception e) { EngineConsole.Exception(e); }
    }
}

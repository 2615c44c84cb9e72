namespace Engine;

/// <summary>What happens to the program as a whole, and the way to end it.</summary>
public sealed class App(World world)
{
    public bool IsFocused { get; private set; } = true;
    public bool IsPaused { get; private set; }
    public bool IsQuitting { get; private set; }

    /// <summary>True in authoring tools, false in the game.</summary>
    public bool IsEditor { get; set; }

    public event Action<bool>? FocusChanged;
    public event Action<bool>? PauseChanged;
    public event Action? LowMemory;
    public event Action? Quitting;

    public void SetFocus(bool focused)
    {
        if (focused == IsFocused)
            return;
        IsFocused = focused;
        world.Send(Callbacks.Focus, c => c.OnAppFocus(focused));
        EngineConsole.Guard(FocusChanged, focused);
    }

    public void SetPause(bool paused)
    {
        if (paused == IsPaused)
            return;
        IsPaused = paused;
        world.Send(Callbacks.Pause, c => c.OnAppPause(paused));
        EngineConsole.Guard(PauseChanged, paused);
    }

    public void ReportLowMemory() => EngineConsole.Guard(LowMemory);

    /// <summary>Ends the program after this frame. An authoring tool stays open.</summary>
    public void Quit()
    {
        if (IsQuitting || IsEditor)
            return;
        IsQuitting = true;
        world.Send(Callbacks.Quit, c => c.OnAppQuit());
        EngineConsole.Guard(Quitting);
    }
}

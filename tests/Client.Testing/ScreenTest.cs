using System.Diagnostics;

namespace Client.Testing;

/// <summary>
/// Uses screens like a player, and looks at them:
/// <code>
/// using var g = new ScreenTest();
/// var panel = g.Open&lt;LoginPanel&gt;();
/// g.Tap(panel.m_EnterGameButton);
/// Assert.Equal("请先同意用户协议", g.LastToast);
/// </code>
/// What the engine complains about meanwhile fails the test at its end.
/// </summary>
public class ScreenTest : GameWorld
{
    /// <summary>Until a window has come in, or gone.</summary>
    private const float MotionSeconds = 0.3f;

    private const float Frame = 1 / 60f, MostPatience = 60;

    public ScreenTest() => EngineConsole.Written += Listen;

    protected ScreenTest(World world) : base(world) => EngineConsole.Written += Listen;

    /// <summary>The newest message that went by itself, also when it is gone.</summary>
    public string? LastToast { get; protected set; }

    /// <summary>The text of the message box; null while there is none.</summary>
    public string? Question => UIManager.Instance.GetWindow<MessageBox>()?.m_Content.Text;

    /// <summary>Complaints of the engine. Whoever expects one takes it out.</summary>
    public List<string> Errors { get; } = [];

    private static string OpenWindows => string.Join(", ", UIManager.Instance.GetAllWindowList().Select(open => open.GetType().Name));

    /// <summary>Opens a window and waits until it can be used.</summary>
    public T Open<T>() where T : UIWindow
    {
        Assert.True(UIManager.Instance.ShowWindow<T>() is not null, $"{typeof(T).Name} didn't open: {string.Join("; ", Errors)}");
        Wait(MotionSeconds);
        return Window<T>();
    }

    /// <summary>A window that is open.</summary>
    public T Window<T>() where T : UIWindow
    {
        var window = UIManager.Instance.GetWindow<T>();
        Assert.True(window is not null, $"{typeof(T).Name} isn't open, but {OpenWindows}");
        return window;
    }

    public bool IsOpen<T>() where T : UIWindow => UIManager.Instance.GetWindow<T>() is not null;

    /// <summary>Taps something that a player can see and reach, and waits for windows that come or go.</summary>
    public void Tap(Component widget)
    {
        // The sign for a running call lies over everything but what the call itself asks, so a player waits for the answer.
        if (IsBelowConnecting(widget))
        {
            Until(() => !IsBelowConnecting(widget));
            Wait(MotionSeconds);
        }
        World.Tap(widget);
        Wait(MotionSeconds);
    }

    public void Type(TextField field, string text)
    {
        World.Type(field, text);
        Look();
    }

    /// <summary>Answers the message box.</summary>
    public void Answer(bool confirm) => Tap(confirm ? Window<MessageBox>().m_ConfirmButton : Window<MessageBox>().m_CancelButton);

    /// <summary>Lets frames pass until something has happened.</summary>
    public void Until(Func<bool> happened, float mostSeconds = 60) =>
        Assert.True(Within(mostSeconds, happened), $"It didn't happen within {mostSeconds} seconds of the game; open are {OpenWindows}\n{string.Join('\n', Errors)}");

    /// <summary>
    /// Lets frames pass, as fast as they can, until something holds. When the seconds are over in the game but not yet outside, others
    /// have a part in it, such as a host or threads that load: they get the rest of them.
    /// </summary>
    public bool Within(float seconds, Func<bool> holds)
    {
        var (left, start) = (seconds, Stopwatch.GetTimestamp());
        for (; !holds(); left -= Frame)
        {
            if (left < 0)
            {
                if (Stopwatch.GetElapsedTime(start).TotalSeconds > Math.Min(seconds, MostPatience))
                    return false;
                Thread.Sleep(TimeSpan.FromSeconds(Frame));
            }
            Step();
            Thread.Yield();
        }
        return true;
    }

    public override void Dispose()
    {
        EngineConsole.Written -= Listen;
        base.Dispose();
        GC.SuppressFinalize(this);
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }

    protected override void Step()
    {
        base.Step();
        Look();
    }

    /// <summary>After each frame: what goes by itself may be gone in the next one.</summary>
    protected void Look() => LastToast = UIManager.Instance.GetWindow<PopInfo>()?.m_Content.Text ?? LastToast;

    private static bool IsBelowConnecting(Component widget) =>
        UIManager.Instance.GetWindow<ConnectingPanel>() is { } sign && !(widget.Owner.GetAbove<UIWindow>()?.SortingOrder > sign.SortingOrder);

    private void Listen(LineKind kind, string text, string? stack)
    {
        if (kind is LineKind.Error or LineKind.Exception)
            lock (Errors)
                Errors.Add(text + stack);
    }
}

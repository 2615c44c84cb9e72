namespace QinglanValley;

/// <summary>Somebody in the lobby who says a line now and then. A script knows the lines.</summary>
public sealed class GuideGirl : Component
{
    public Graphic m_Image = null!;

    /// <summary>The guide's bubble.</summary>
    public SceneObject m_ChatBox = null!;

    public Label m_ChatContent = null!;

    /// <summary>How long a line is seen.</summary>
    public float m_ShowChatDuration = 4;

    /// <summary>From there to the next one.</summary>
    public float m_ChatTimeSpan = 10;

    [NamedIn("script")] public string m_ChatFilePath = "";

    private CancellationTokenSource? talk;

    public void Show() => Owner.GetOrAdd<CanvasGroup>().Alpha = 1;
    public void Hide() => Owner.GetOrAdd<CanvasGroup>().Alpha = 0;

    /// <summary>Says the next line at once.</summary>
    public void OnClicked()
    {
        Stop();
        talk = new();
        Talk(talk.Token).Forget();
    }

    protected override void OnStart() => OnClicked();
    protected override void OnDestroyed() => Stop();

    private async Task Talk(CancellationToken stop)
    {
        while (true)
        {
            m_ChatBox.Transform.LocalScale = Vector3.Zero;
            _ = m_ChatBox.Transform.ScaleTo(1, 0.3f);
            m_ChatContent.Text = LuaExecutor.DoFileSimple<string>(m_ChatFilePath) ?? "";
            m_ChatBox.Active = m_ChatContent.Text.Length > 0;
            await Frame.Wait(m_ShowChatDuration, stop);
            m_ChatBox.Active = false;
            await Frame.Wait(m_ChatTimeSpan, stop);
        }
    }

    private void Stop()
    {
        talk?.Cancel();
        talk?.Dispose();
        talk = null;
    }
}

namespace QinglanValley;

/// <summary>A form over the title. What stands on the title itself is hidden while one is open.</summary>
public abstract class LoginForm : Component
{
    /// <summary>Called when the form has opened or closed.</summary>
    public Action? Changed { get; set; }

    public bool IsOpen => Owner.Active;

    public void Close() => Show(false);

    protected void Show(bool isOpen)
    {
        Owner.Active = isOpen;
        Changed?.Invoke();
    }

    /// <summary>The Enter key leads from one field to the next.</summary>
    protected static void LeadsTo(TextField field, TextField next) => field.Submitted = _ => next.TakeFocus();

    /// <summary>Enter does what a click does, and like a click it waits for the answer to the last one.</summary>
    protected static void Confirms(TextField field, Button button) => field.Submitted = _ =>
    {
        if (UIManager.Instance.GetWindow<ConnectingPanel>() is null)
            button.Click();
    };
}

/// <summary>Lets the player choose a server.</summary>
public sealed class ServerForm : LoginForm
{
    public Toggle[] m_ServerSelectToggles = null!;
    public Button m_ServerSelectConfirmButton = null!;
    public Button m_ServerSelectCancelButton = null!;

    private IReadOnlyList<ServerNode> servers = [];

    public Action<ServerNode>? Confirmed { get; set; }

    public void Open(IReadOnlyList<ServerNode> servers, string? chosen)
    {
        this.servers = servers;
        for (var i = 0; i < m_ServerSelectToggles.Length; i++)
        {
            var toggle = m_ServerSelectToggles[i];
            toggle.Owner.Active = i < servers.Count;
            if (!toggle.Owner.Active)
                continue;
            toggle.Label!.Text = servers[i].Name ?? "";
            toggle.IsOn = servers[i].Name == chosen;
        }
        Show(true);
    }

    protected override void OnWake()
    {
        m_ServerSelectConfirmButton.Clicked = Confirm;
        m_ServerSelectCancelButton.Clicked = Close;
    }

    private void Confirm()
    {
        if (Array.FindIndex(m_ServerSelectToggles, toggle => toggle.IsOn && toggle.Owner.Active) is >= 0 and var chosen)
            Confirmed?.Invoke(servers[chosen]);
        Close();
    }
}

/// <summary>A text to read: news, agreements.</summary>
public sealed class TipForm : LoginForm
{
    public Label m_TipTxt = null!;
    public Label m_TipTitleTxt = null!;
    public Button m_TipCancelButton = null!;

    public void Open(string title, string? text)
    {
        m_TipTitleTxt.Text = title;
        m_TipTxt.Text = string.IsNullOrWhiteSpace(text) ? "暂无内容" : text;
        m_TipTxt.Transform.BeginAtTop();
        Show(true);
    }

    protected override void OnWake() => m_TipCancelButton.Clicked = () =>
    {
        Close();
        LoginPanel.Track("show_login_panel");
    };
}

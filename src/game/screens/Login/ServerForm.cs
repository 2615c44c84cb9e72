/*
 * Offers the servers as toggles and hands the chosen one to Confirmed. A toggle and its server
 * share an index, so Confirm relies on the list that Open kept.
 */
namespace QinglanValley;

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
            // Spare toggles are hidden, and servers beyond the last toggle are not offered.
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
        // A hidden toggle may still be on from an earlier, longer list, and its index could lie
        // beyond this one. With none chosen, the form just closes.
        if (Array.FindIndex(m_ServerSelectToggles, toggle => toggle.IsOn && toggle.Owner.Active) is >= 0 and var chosen)
            Confirmed?.Invoke(servers[chosen]);
        Close();
    }
}

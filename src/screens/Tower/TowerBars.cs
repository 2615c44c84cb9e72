namespace QinglanValley;

public static class TowerBars
{
    public static void BindChallengeTicketBar(this StatusBarWidget bar, GameHostApi api)
    {
        var data = api.Root!;
        Show(bar.m_StatusBarItems[0], "ChallengeTicket", $"{data.ChallengeTicket}/10");
        Show(bar.m_StatusBarItems[1], "KeyPiece", $"{data.KeyPiece}");
        Show(bar.m_StatusBarItems[2], "Money", $"{data.Money}");
    }

    private static void Show(StatusBarItem item, string icon, string text)
    {
        item.Owner.Active = true;
        item.Init(null, icon);
        item.SetText(text);
    }
}

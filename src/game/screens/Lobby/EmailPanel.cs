namespace QinglanValley;

/// <summary>The player's letters, the newest first, and what came with them.</summary>
public sealed class EmailPanel : UIWindow
{
    private const int PageSize = 5;

    public Button m_BackButton = null!;
    public Button m_NextButton = null!;
    public Button m_LastButton = null!;

    /// <summary>At least one for each letter of a page.</summary>
    public EmailItemUI[] m_EmailItems = null!;

    private List<Email> m_EmailList = [];
    private int m_Page;

    public override ModalType GetModalType => ModalType.TransparentHaveClose;

    protected override void OnSpawn()
    {
        m_BackButton.Clicked = Close;
        m_NextButton.Clicked = () => ShowPage(m_Page + 1);
        m_LastButton.Clicked = () => ShowPage(m_Page - 1);
        ShowPage(0);
        UITools.BlockUIConnectTask(async () =>
        {
            m_EmailList = [.. (await GameHostApiCtrl.Current!.GetMailList()).OrderByDescending(letter => letter.Id)];
            if (!IsDestroyed)
                ShowPage(0);
        });
    }

    protected override void OnDespawn() => EventManager.Send(ClientEventID.OnCheckRedDot);

    private void ShowPage(int page)
    {
        m_Page = page;
        foreach (var item in m_EmailItems)
            item.Owner.Active = false;
        for (var i = page * PageSize; i < Math.Min((page + 1) * PageSize, m_EmailList.Count); i++)
        {
            var item = m_EmailItems[i % m_EmailItems.Length];
            item.Owner.Active = true;
            item.ShowEmail(m_EmailList[i], Read, Collect);
        }
        m_NextButton.Owner.Active = (page + 1) * PageSize < m_EmailList.Count;
        m_LastButton.Owner.Active = page > 0;
        Owner.GetBelow<FadeInChildrenHelper>()?.BeginFadeIn();
    }

    private void Read(EmailItemUI item) => UITools.BlockUIConnectTask(async () =>
    {
        var letter = item.m_Email!;
        if (letter.ReadFlag == 0)
        {
            if (await GameHostApiCtrl.Current!.ReadMail(letter.Id) is not { } read)
            {
                UITools.DisplayPopInfo("邮件阅读异常", PopKind.Refusal);
                return;
            }
            Replace(item, letter, read);
            letter = read;
        }
        UITools.ShowConfirmBox(letter.Content ?? "");
    });

    private void Collect(EmailItemUI item) => UITools.BlockUIConnectTask(async () =>
    {
        var letter = item.m_Email!;
        var reply = await GameHostApiCtrl.Current!.DeliverMail(letter.Id);
        if (reply is not { RetCode: CommonRetCode.Success })
        {
            UITools.DisplayPopInfo("邮件领取异常", PopKind.Refusal);
            return;
        }
        letter.DeliveryFlag = 1;
        Replace(item, letter, letter);
        UITools.ShowBonusPanel(BonusHelper.ConvertToShowInfoList(reply.Rst), null);
    });

    /// <summary>The host knows more of a letter now, and so do all pages.</summary>
    private void Replace(EmailItemUI item, Email before, Email now)
    {
        if (m_EmailList.IndexOf(before) is >= 0 and var place)
            m_EmailList[place] = now;
        // The player may have turned the page meanwhile, or left.
        if (!IsDestroyed && item.m_Email == before)
            item.ShowEmail(now, Read, Collect);
    }
}

/// <summary>A letter in the list.</summary>
public sealed class EmailItemUI : Component
{
    public Label m_TitleText = null!;
    public Label m_ItemText = null!;
    public Button m_ReadButton = null!;
    public Button m_GetButton = null!;

    /// <summary>The letter that it shows.</summary>
    public Email? m_Email;

    /// <summary>The colour of the button's text, while nobody has read the letter.</summary>
    public Color UnreadColor { get; set; } = Color.Yellow;

    /// <summary>The colour of the button's text once the letter is read.</summary>
    public Color ReadColor { get; set; } = Color.White;

    public void ShowEmail(Email email, Action<EmailItemUI> read, Action<EmailItemUI> collect)
    {
        m_Email = email;
        m_TitleText.Text = email.Title ?? "";
        m_GetButton.Owner.Active = !string.IsNullOrEmpty(email.Bonus) && email.DeliveryFlag == 0;
        m_ItemText.Text = string.Join('，', BonusHelper.ConvertToShowInfoList(email.Bonus).Select(reward => $"{reward.Name}x{reward.Count}"));
        m_ItemText.Owner.Active = m_ItemText.Text.Length > 0;
        m_ReadButton.Label!.Color = email.ReadFlag == 0 ? UnreadColor : ReadColor;
        m_ReadButton.Clicked = () => read(this);
        m_GetButton.Clicked = () => collect(this);
    }
}

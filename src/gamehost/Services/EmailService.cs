namespace GameHost.Services;

/// <summary>Letters and what is in them.</summary>
[KXService("GameHost")]
public sealed class EmailService : PlayerService
{
    private const int MostShown = 50;

    /// <summary>Those that wait for the player are shown before all others, so none expires out of his sight.</summary>
    [KXSMethod]
    public List<Email> GetMailList() => [.. Valid().OrderByDescending(IsNew).ThenByDescending(letter => letter.Id).Take(MostShown)];

    [KXSMethod]
    public bool HasNewMail() => Valid().Any(IsNew);

    [KXSMethod]
    public Email? ReadMail(int id)
    {
        if (Find(id) is not { } letter)
            return null;
        if (letter.ReadFlag == 0)
        {
            letter.ReadFlag = 1;
            Host.Records.Put(Uid, id, letter);
        }
        return letter;
    }

    [KXSMethod]
    public BonusMsgDTO DeliverMail(int id)
    {
        if (Find(id) is not { DeliveryFlag: 0 } letter || string.IsNullOrEmpty(letter.Bonus))
            return BonusMsgDTO.FailMsg("没有可领取的东西");
        (letter.DeliveryFlag, letter.DeliverAt) = (1, Host.UtcNow);
        Host.Records.Put(Uid, id, letter);
        var given = Grants.Give(Data, letter.Bonus);
        return BonusMsgDTO.SuccessMsg(Grants.Tell(given), given);
    }

    [KXSMethod]
    public bool GMSendEmail(Email email, int uid)
    {
        if (!ForDevelopers)
            return false;
        Letters.Send(Host, uid, email.Title ?? "", email.Content ?? "", email.Bonus ?? "");
        Turn.Afterwards(() => Pushes.SendTo(uid, "NewMailFromServer", ""));
        return true;
    }

    private IEnumerable<Email> Valid() => Host.Records.All<Email>(Uid).Where(IsValid);

    private Email? Find(int id) => Host.Records.Get<Email>(Uid, id) is { } letter && IsValid(letter) ? letter : null;

    private static bool IsNew(Email letter) => letter.ReadFlag == 0 || letter.DeliveryFlag == 0 && !string.IsNullOrEmpty(letter.Bonus);

    private static bool IsValid(Email letter) => letter.DeleteFlag == 0 && !(letter.ExpireAt < Host.UtcNow);
}

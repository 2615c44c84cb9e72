namespace GameHost.Services;

/// <summary>Answers players who have logged in.</summary>
[KXAuth]
public abstract class PlayerService : HostService
{
    /// <summary>What the game's settings name.</summary>
    protected static Grants Grants => new(Host.Random);

    protected override void Refresh()
    {
        var uid = Uid;
        MainRoad.Settle(Data, Calendar.Hour(Host.Now));
        if (Calendar.Refresh(Data, Host.Now) && Letters.Deliver(Data, Host))
            Turn.Afterwards(() => Pushes.SendTo(uid, "NewMailFromServer", ""));
        RankedResult.Deliver(Host, Uid, Data);
    }

    /// <summary>What only developers' hosts do.</summary>
    protected static bool ForDevelopers => Host.Options.ForDevelopers;

    protected void Count(string achievement, int count = 1) => Data.Count(achievement, count);
}

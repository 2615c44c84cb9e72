namespace GameHost.Services;

/// <summary>The player himself: his data as a whole, his name and his picture.</summary>
[KXService("GameHost")]
public sealed class PlayerDataService : PlayerService
{
    /// <summary>Empty for who has no player yet.</summary>
    [KXSMethod]
    public string SyncData()
    {
        if (Turn.Player is not { } player)
            return "";
        player.Data.KeyValues.Remove(GameData.HadModsSince);
        Host.BeforeMods.Keep(player);
        if (Host.BeforeMods.Since(Uid) is { } since)
            player.Data.KeyValues[GameData.HadModsSince] = since.ToString(CultureInfo.InvariantCulture);
        StoryPath.BeginAnywhere(player.Data.RpgData);
        // A journey that an update took away is over, and the way is free for others.
        var journeys = player.Data.RoguelikeData;
        if (journeys.CurrentRecordKey.Length > 0 && ConfigTable.Get<RecordBean>(journeys.CurrentRecordKey) is null)
            journeys.CurrentRecordKey = "";
        MainRoad.Open(player.Data);
        // The game may have been closed before it asked for these.
        foreach (var card in player.Data.GameCards.Where(card => player.Data.CanUnlock(card.Key)).ToList())
            Cards.Unlock(player.Data, card.Key);
        foreach (var reward in Host.Content.LevelRewards)
            LevelRewards.Give(Host, player.Data, reward.PlayerLevel, Grants);
        // What today brought belongs to what is loaded now, not to a difference.
        return Turn.HandOver();
    }

    /// <summary><see cref="SyncData"/> for who wants to have what he had then.</summary>
    /// <param name="since">His <see cref="GameData.HadModsSince"/>. Who asks again, since he got no answer, goes no further back.</param>
    [KXSMethod]
    public string GoBackBeforeMods(long since)
    {
        if (Host.BeforeMods.Since(Uid) == since)
            Turn.Player = Host.BeforeMods.GoBack(Turn.Player!);
        return SyncData();
    }

    /// <summary>He doesn't want to, and isn't asked again.</summary>
    [KXSMethod]
    public void StayAfterMods() => Host.BeforeMods.Stay(Uid);

    [KXSMethod]
    public int CreateNewUser(CMsgCreateNewUser req)
    {
        var name = req.name?.Trim() ?? "";
        if (Turn.Player is not null || !PlayerName.IsGood(name))
            return ServerCode.ERROR;
        if (Host.Records.Get<NameTaken>(Records.Everybody, name) is not null || Host.Content.Rivals.Exists(rival => rival.name == name))
            return ServerCode.DUPLICATE_NAME;
        Host.Records.Put(Records.Everybody, name, new NameTaken(Uid));
        Turn.Player = Host.Players.Create(Uid);
        NewPlayer.Fill(Turn.Player.Data, Uid, name, req.sex, Grants, Host.Now);
        Letters.Deliver(Turn.Player.Data, Host);
        Host.BeforeMods.Begin(Uid);
        return ServerCode.OK;
    }

    [KXSMethod]
    public CommonRetCode SetPlayerHead(string head)
    {
        if (Data.GetHeroByKey(head) is not { Level: > 0 })
            return CommonRetCode.Fail;
        Data.Head = head;
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public CommonRetCode SetZazUrarName(string name)
    {
        if (name is null || !PlayerName.IsGood(name))
            return CommonRetCode.Fail;
        Data.ZazUrarName = name;
        return CommonRetCode.Success;
    }

    /// <summary>What the client wants to remember.</summary>
    [KXSMethod]
    public CommonRetCode SetKeyValues(string key, string values)
    {
        if (string.IsNullOrEmpty(key))
            return CommonRetCode.Fail;
        Data.KeyValues[key] = values ?? "";
        return CommonRetCode.Success;
    }
}

/// <summary>Whose name it is.</summary>
public sealed record NameTaken(int Uid);

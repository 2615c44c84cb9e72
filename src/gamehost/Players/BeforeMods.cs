namespace GameHost.Players;

/// <summary>
/// What players had before they got mods. These may cost a player anything that he has; once all of them are gone, he may have it back.
/// </summary>
public sealed class BeforeMods(Host host)
{
    /// <summary>He is about to play.</summary>
    public void Keep(Player player)
    {
        if (!host.Options.HasMods || Find(player.Uid) is not null)
            return;
        var arena = Ladder.Of(host);
        host.Records.Put(player.Uid, 1, new StateBeforeMods
        {
            Since = new DateTimeOffset(host.UtcNow, TimeSpan.Zero).ToUnixTimeSeconds(),
            Save = player.Data.SaveStr(),
            Records = host.Records.OfOwner(player.Uid),
            Rank = host.Records.Get<RankUser>(Records.Everybody, player.Uid),
            Arena = arena.Find(player.Uid) ?? arena.Enter(player.Uid, player.Data),
        });
    }

    /// <returns>When the mods came that he had and that are gone now, in seconds since 1970; null if there are none.</returns>
    public long? Since(int uid) => host.Options.HasMods ? null : Find(uid)?.Since;

    public Player GoBack(Player player)
    {
        var state = Find(player.Uid)!;
        host.Records.Replace(player.Uid, state.Records);
        if (state.Rank is not null)
            host.Records.Put(Records.Everybody, player.Uid, state.Rank);
        else
            host.Records.Remove<RankUser>(Records.Everybody, player.Uid);
        if (state.Arena is { } place)
            Ladder.Of(host).Return(place);
        // His letters wait as long as they would have then.
        var passed = host.UtcNow - DateTimeOffset.FromUnixTimeSeconds(state.Since).UtcDateTime;
        foreach (var letter in host.Records.All<Email>(player.Uid))
        {
            letter.ExpireAt += passed;
            host.Records.Put(player.Uid, letter.Id, letter);
        }
        return host.Players.Replace(player, state.Save);
    }

    /// <summary>He keeps what he has, and isn't asked again.</summary>
    public void Stay(int uid) => host.Records.RemoveAll<StateBeforeMods>(uid);

    private StateBeforeMods? Find(int uid) => host.Records.All<StateBeforeMods>(uid).FirstOrDefault();
}

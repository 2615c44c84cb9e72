namespace GameHost.Players;

/// <summary>
/// What players had before they got their mods. These may cost a player anything that he has; once all of them are gone, he may have it
/// back.
/// </summary>
public sealed class BeforeMods(Host host)
{
    private const int MostKept = 5;

    /// <summary>In seconds. Mods that come one after the other share their way back, so he isn't asked about each.</summary>
    private const int Day = 24 * 60 * 60;

    /// <summary>Those that this game has.</summary>
    private readonly List<string> mods = host.Options.Mods is { } list ? [.. File.ReadLines(list)] : [];

    /// <summary>Who has just begun had nothing before these mods: there is no way back from them, only from those that come later.</summary>
    public void Begin(int uid)
    {
        if (mods.Count > 0)
            Put(uid, new() { Mods = mods });
    }

    /// <summary>He is about to play.</summary>
    public void Keep(Player player)
    {
        var states = States(player.Uid);
        if (!mods.Except(states.SelectMany(static state => state.Mods)).Any())
            return;
        var now = new DateTimeOffset(host.UtcNow, TimeSpan.Zero).ToUnixTimeSeconds();
        if (states is [.., { Save: not null } last] && now - last.Since < Day)
        {
            host.Records.Put(player.Uid, last.Id, last with { Mods = [.. last.Mods.Union(mods)] });
            return;
        }
        // The first one has what no mod has touched.
        if (states.Count >= MostKept)
            host.Records.Remove<StateBeforeMods>(player.Uid, states[1].Id);
        var arena = Ladder.Of(host);
        Put(player.Uid, new()
        {
            Mods = mods,
            Since = now,
            Save = player.Data.SaveStr(),
            Records = [.. host.Records.OfOwner(player.Uid).Where(static row => row.Kind != nameof(StateBeforeMods))],
            Rank = host.Records.Get<RankUser>(Records.Everybody, player.Uid),
            Arena = arena.Find(player.Uid) ?? arena.Enter(player.Uid, player.Data),
        });
    }

    /// <returns>When the last of his mods came, in seconds since 1970; null while he has any, or if there is no way back.</returns>
    public long? Since(int uid) => mods.Count > 0 ? null : States(uid).LastOrDefault() is { Save: not null } state ? state.Since : null;

    /// <summary>Gives him what he had at <see cref="Since"/>. From there he can go on to before the mods that came earlier.</summary>
    public Player GoBack(Player player)
    {
        var state = States(player.Uid)[^1];
        host.Records.Remove<StateBeforeMods>(player.Uid, state.Id);
        host.Records.Replace(player.Uid, [.. host.Records.OfOwner(player.Uid).Where(static row => row.Kind == nameof(StateBeforeMods)), .. state.Records]);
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
        return host.Players.Replace(player, state.Save!);
    }

    /// <summary>He keeps what he has, and isn't asked again, nor about an earlier day.</summary>
    public void Stay(int uid) => host.Records.RemoveAll<StateBeforeMods>(uid);

    private void Put(int uid, StateBeforeMods state)
    {
        var id = host.Records.NextId<StateBeforeMods>();
        host.Records.Put(uid, id, state with { Id = id });
    }

    /// <summary>The earliest first.</summary>
    private List<StateBeforeMods> States(int uid) => host.Records.All<StateBeforeMods>(uid);
}

/// <summary>All that belonged to a player when some mods came.</summary>
internal sealed record StateBeforeMods
{
    public int Id { get; init; }

    /// <summary>All that he had from then on.</summary>
    public required List<string> Mods { get; init; }

    /// <summary>In seconds since 1970.</summary>
    public long Since { get; init; }

    /// <summary>Null if he began with them.</summary>
    public string? Save { get; init; }
    public List<RecordRow> Records { get; init; } = [];

    /// <summary>His place in ranked matches, if he had one.</summary>
    public RankUser? Rank { get; init; }

    /// <summary>His place and his team in the arena.</summary>
    public LeitaiInfo? Arena { get; init; }
}

namespace GameHost.Players;

/// <summary>
/// What players had before they got their mods. A mod may cost its player anything that he has; once it is gone, he may have all of it
/// back.
/// </summary>
public sealed class BeforeMods(Host host)
{
    /// <summary>Of more mods that came one after the other, those that came closest together share their way back.</summary>
    private const int MostKept = 5;

    /// <summary>Those that this game has, in all their versions.</summary>
    private readonly List<string> mods =
    [
        .. host.Options.Mods.Where(Directory.Exists).SelectMany(static folder => Directory.EnumerateDirectories(folder, "*", new EnumerationOptions()))
            .Select(static mod => Path.GetFileName(mod).ToLowerInvariant()).Where(static name => name.Contains('#'))
            .Select(static name => name[..name.LastIndexOf('#')]).Distinct(),
    ];

    /// <summary>He is about to play.</summary>
    public void Keep(Player player)
    {
        var states = States(player.Uid);
        var come = mods.Except(states.SelectMany(static state => state.Mods)).ToList();
        if (come.Count == 0)
            return;
        var arena = Ladder.Of(host);
        var now = new StateBeforeMods
        {
            Id = host.Records.NextId<StateBeforeMods>(),
            Mods = come,
            Since = new DateTimeOffset(host.UtcNow, TimeSpan.Zero).ToUnixTimeSeconds(),
            Save = player.Data.SaveStr(),
            Records = [.. host.Records.OfOwner(player.Uid).Where(static row => row.Kind != nameof(StateBeforeMods))],
            Rank = host.Records.Get<RankUser>(Records.Everybody, player.Uid),
            Arena = arena.Find(player.Uid) ?? arena.Enter(player.Uid, player.Data),
        };
        Put(player.Uid, now);
        if (states.Count >= MostKept)
            Join([.. states, now], player.Uid);
    }

    /// <returns>When the first of the mods came that he had and that are gone now, in seconds since 1970; 0 if there are none.</returns>
    public long Since(int uid) => States(uid).Find(HasLost)?.Since ?? 0;

    /// <summary>Gives him what he had at <see cref="Since"/>.</summary>
    public Player GoBack(Player player)
    {
        var state = States(player.Uid).Find(HasLost) ?? throw new RpcException(ServerCode.ERROR, "没有可以回到的时候");
        foreach (var later in States(player.Uid).Where(other => other.Id >= state.Id))
            host.Records.Remove<StateBeforeMods>(player.Uid, later.Id);
        var earlier = host.Records.OfOwner(player.Uid).Where(static row => row.Kind == nameof(StateBeforeMods));
        host.Records.Replace(player.Uid, [.. earlier, .. state.Records]);
        if (state.Rank is not null)
            host.Records.Put(Records.Everybody, player.Uid, state.Rank);
        else
            host.Records.Remove<RankUser>(Records.Everybody, player.Uid);
        if (state.Arena is { } place)
            Ladder.Of(host).Return(place);
        // A window without them may have hidden his letters until they were thrown away.
        var passed = host.UtcNow - DateTimeOffset.FromUnixTimeSeconds(state.Since).UtcDateTime;
        foreach (var letter in host.Records.All<Email>(player.Uid))
        {
            letter.ExpireAt += passed;
            host.Records.Put(player.Uid, letter.Id, letter);
        }
        return host.Players.Replace(player, state.Save);
    }

    /// <summary>He keeps what he has, and isn't asked about these mods again.</summary>
    public void Stay(int uid)
    {
        foreach (var state in States(uid).Where(HasLost))
        {
            if (state.Mods.Intersect(mods).ToList() is { Count: > 0 } left)
                Put(uid, state with { Mods = left });
            else
                host.Records.Remove<StateBeforeMods>(uid, state.Id);
        }
    }

    /// <summary>Of the two that lie closest together the earlier one stands for both, which costs the least.</summary>
    private void Join(List<StateBeforeMods> states, int uid)
    {
        var (first, second) = states.Zip(states.Skip(1)).MinBy(static pair => pair.Second.Since - pair.First.Since);
        Put(uid, first with { Mods = [.. first.Mods, .. second.Mods] });
        host.Records.Remove<StateBeforeMods>(uid, second.Id);
    }

    private bool HasLost(StateBeforeMods state) => state.Mods.Except(mods).Any();

    /// <summary>The earliest first.</summary>
    private List<StateBeforeMods> States(int uid) => host.Records.All<StateBeforeMods>(uid);

    private void Put(int uid, StateBeforeMods state) => host.Records.Put(uid, state.Id, state);
}

namespace GameHost.Players;

/// <summary>
/// What players had before they got their mods. A mod may cost its player anything that he has; once it is gone, he may have all of it
/// back.
/// </summary>
public sealed class BeforeMods(Host host)
{
    /// <summary>Of more mods that came one after the other, those that came closest together share their way back.</summary>
    private const int MostKept = 5;

    /// <summary>A mod that has more isn't loaded.</summary>
    private const int MostFiles = 100_000;

    /// <summary>Those that this game has. One whose files are others now has come anew, whatever it calls itself.</summary>
    private readonly List<string> mods =
    [
        .. host.Options.Mods.Where(Directory.Exists).SelectMany(static folder => new DirectoryInfo(folder).EnumerateDirectories("*", new EnumerationOptions()))
            .Where(static mod => IsLoaded(mod.Name)).Select(Describe).Distinct(),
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

    /// <returns>When the last of the mods came that he had and that are gone now, in seconds since 1970; 0 if there are none.</returns>
    public long Since(int uid) => Find(uid)?.Since ?? 0;

    /// <summary>Gives him what he had at <see cref="Since"/>. If that isn't enough, he can go on to before the mod that came earlier.</summary>
    public Player GoBack(Player player)
    {
        var state = Find(player.Uid) ?? throw new RpcException(ServerCode.ERROR, "没有可以回到的时候");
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

    /// <summary>He keeps what he has, and isn't asked about that time again.</summary>
    public void Stay(int uid)
    {
        if (Find(uid) is not { } state)
            return;
        if (state.Mods.Count > 0)
            Put(uid, state);
        else
            host.Records.Remove<StateBeforeMods>(uid, state.Id);
    }

    /// <summary>Of the two that lie closest together the earlier one stands for both, which costs the least.</summary>
    private void Join(List<StateBeforeMods> states, int uid)
    {
        var (first, second) = states.Zip(states.Skip(1)).MinBy(static pair => pair.Second.Since - pair.First.Since);
        Put(uid, first with { Mods = [.. first.Mods, .. second.Mods] });
        host.Records.Remove<StateBeforeMods>(uid, second.Id);
    }

    /// <summary>Of all times to which he can go back, the one that costs him the least, with those of its mods that aren't gone.</summary>
    private StateBeforeMods? Find(int uid)
    {
        StateBeforeMods? found = null;
        var before = new List<string>();
        foreach (var state in States(uid))
        {
            var left = state.Mods.FindAll(mod => IsHere(mod, before));
            if (left.Count < state.Mods.Count)
                found = state with { Mods = left };
            before.AddRange(state.Mods);
        }
        return found;
    }

    /// <summary>Or another one of its name, which has taken its place. Who has one again that he had before it went back to that, perhaps from a bad version.</summary>
    private bool IsHere(string mod, List<string> before) => mods.Exists(other =>
        NameOf(other) == NameOf(mod) && (AreSame(other, mod) || !before.Exists(earlier => AreSame(earlier, other))));

    /// <summary>Whoever gives its folder another name has done without it, too.</summary>
    private static bool IsLoaded(string folder) =>
        folder.Split('#') is [_, _, var version] && version.All(static letter => char.IsAsciiDigit(letter) || letter == '.');

    /// <summary>Its author chooses the version, and when the files were written, but not when they came to this machine.</summary>
    private static string Describe(DirectoryInfo mod)
    {
        var name = mod.Name.ToLowerInvariant();
        try
        {
            // A link may lead to the whole disk.
            if (mod.LinkTarget is not null)
                return name;
            var inside = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
            var files = mod.EnumerateFileSystemInfos("*", inside).Take(MostFiles).OfType<FileInfo>().ToList();
            var (written, come) = (files.Max(static file => (DateTime?)file.LastWriteTimeUtc), files.Max(static file => (DateTime?)file.CreationTimeUtc));
            return string.Create(CultureInfo.InvariantCulture, $"{name}#{files.Sum(static file => file.Length)} {written?.Ticks} {come?.Ticks}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArithmeticException or ArgumentOutOfRangeException)
        {
            // The game doesn't load what can't be read, nor files whose sizes and times are beyond all numbers.
            return name;
        }
    }

    /// <summary>Whenever they came to this machine.</summary>
    private static bool AreSame(string mod, string other) => mod.Split(' ').Take(2).SequenceEqual(other.Split(' ').Take(2));

    /// <summary>"qinglan#lantern_feast"</summary>
    private static string NameOf(string mod) => string.Join('#', mod.Split('#').Take(2));

    /// <summary>The earliest first.</summary>
    private List<StateBeforeMods> States(int uid) => host.Records.All<StateBeforeMods>(uid);

    private void Put(int uid, StateBeforeMods state) => host.Records.Put(uid, state.Id, state);
}

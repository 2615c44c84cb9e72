using System.Globalization;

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

    /// <summary>The game loads those that Windows counts as the system's, too.</summary>
    private static readonly EnumerationOptions visible = new() { AttributesToSkip = FileAttributes.Hidden };

    /// <summary>Those that this game has. One whose files are others now has come anew, whatever it calls itself.</summary>
    private readonly List<string> mods =
    [
        .. host.Options.Mods.Where(Directory.Exists).SelectMany(static folder => new DirectoryInfo(folder).EnumerateDirectories("*", visible))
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
        if (state.Mods.Except(Gone(state, States(uid))).ToList() is { Count: > 0 } left)
            Put(uid, state with { Mods = left });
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

    /// <summary>Of all times to which he can go back, the one that costs him the least.</summary>
    private StateBeforeMods? Find(int uid)
    {
        var states = States(uid);
        return states.FindLast(state => Gone(state, states).Any());
    }

    /// <summary>
    /// Those of its mods that the player has removed. Another one of the same name may have taken a mod's place, but not one that he had
    /// before it, or an older one that he went back to.
    /// </summary>
    private IEnumerable<string> Gone(StateBeforeMods state, List<StateBeforeMods> states)
    {
        var before = states.Where(earlier => earlier.Id < state.Id).SelectMany(static earlier => earlier.Mods);
        var others = mods.ExceptBy(before.Select(FilesOf), FilesOf).ToList();
        return state.Mods.Except(mods).Where(mod => !others.Exists(other => NameOf(other) == NameOf(mod) && !IsOlder(other, mod)));
    }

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

    /// <summary>"qinglan#lantern_feast"</summary>
    private static string NameOf(string mod) => string.Join('#', mod.Split('#').Take(2));

    /// <summary>Without when they came: who unpacks the same archive again has the same ones.</summary>
    private static string FilesOf(string mod) => mod.LastIndexOf(' ') is > 0 and var end ? mod[..end] : mod;

    /// <summary>1.9 is older than 1.10.</summary>
    private static bool IsOlder(string mod, string than) =>
        CultureInfo.InvariantCulture.CompareInfo.Compare(VersionOf(mod), VersionOf(than), CompareOptions.NumericOrdering) < 0;

    private static string? VersionOf(string mod) => mod.Split('#').ElementAtOrDefault(2);

    /// <summary>The earliest first.</summary>
    private List<StateBeforeMods> States(int uid) => host.Records.All<StateBeforeMods>(uid);

    private void Put(int uid, StateBeforeMods state) => host.Records.Put(uid, state.Id, state);
}

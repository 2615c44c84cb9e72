namespace RV58.Server.Shared;

/// <summary>What scripts remember of a player lies among what the host does, under names that can't be the host's.</summary>
public sealed partial class GameData
{
    /// <summary>How the names begin that scripts give.</summary>
    public const string Mark = "lua_";

    /// <summary>The host says by it when the mods came that the player had and that are gone now, in seconds since 1970.</summary>
    public const string HadModsSince = "had_mods_since";

    /// <summary>Names, or their beginnings, that rules depend on.</summary>
    private static readonly string[] ofHost = ["GMFlag", "pray_", "checkin_", "arrived", "seen", "letter_", "story_", HadModsSince];

    /// <summary>Null when no script has remembered anything under this name. Older saves have it without its beginning.</summary>
    public string? GetMark(string name) =>
        KeyValues.ContainsKey(Mark + name) ? GetKeyValues(Mark + name)
        : KeyValues.ContainsKey(name) && !IsOfHost(name) ? GetKeyValues(name)
        : null;

    private static bool IsOfHost(string key) => key.Contains("_bonus_") || ofHost.Any(begin => key.StartsWith(begin, StringComparison.Ordinal));
}

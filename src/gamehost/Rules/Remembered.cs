namespace GameHost.Rules;

/// <summary>What clients and mods have the host remember under names that they choose. Others keep their data on the same disk.</summary>
internal static class Remembered
{
    private const int LongestKey = 64, MostKeys = 2000;

    public static bool IsShort(string? name) => name is not { Length: > LongestKey };

    /// <summary>What scripts remember leaves no less room for the rest.</summary>
    public static bool HasRoomFor(this SaveableDictionary known, string? key) =>
        key is { Length: > 0 } && IsShort(key) &&
        (known.ContainsKey(key) || known.Keys.Count(other => GameData.IsMark(other) == GameData.IsMark(key)) < MostKeys);
}

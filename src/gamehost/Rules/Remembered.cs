namespace GameHost.Rules;

/// <summary>What clients have the host remember under names that they choose. Others keep their data on the same disk.</summary>
internal static class Remembered
{
    private const int LongestKey = 64, MostKeys = 2000;

    public static bool HasRoomFor(this SaveableDictionary known, string? key) =>
        key is { Length: > 0 and <= LongestKey } && (known.ContainsKey(key) || known.Count < MostKeys);
}

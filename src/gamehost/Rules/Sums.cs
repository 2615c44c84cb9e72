namespace GameHost.Rules;

/// <summary>Amounts that a player has: never below nothing, never more than fits.</summary>
internal static class Sums
{
    public const int MostAtOnce = 999;

    public static int Add(int have, long more) => (int)Math.Clamp(have + more, 0, int.MaxValue);
}

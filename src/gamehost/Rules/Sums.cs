namespace GameHost.Rules;

/// <summary>Amounts that a player has: never below nothing, never more than fits.</summary>
internal static class Sums
{
    public static int Add(int have, long more) => (int)Math.Clamp(have + more, 0, int.MaxValue);
}

namespace GameHost.Rules;

/// <summary>Amounts that a player has: never below nothing, never more than fits.</summary>
internal static class Sums
{
    public const int MostAtOnce = 999;

    public static int Add(int have, long more) => (int)Math.Clamp(have + more, 0, int.MaxValue);

    /// <summary>Takes the price if it is there.</summary>
    public static bool TryPay(ref int have, long price)
    {
        if (price < 0 || have < price)
            return false;
        have -= (int)price;
        return true;
    }
}

/*
 * Maps currency names to the player's fields, and every other name to an item of that name. TryPay
 * checks with Have and then pays through Gain with a negative count, so Gain is the one place
 * where balances change, and it keeps them in range through Sums.
 */
namespace GameHost.Rules;

/// <summary>Everything that things can be paid with, by the names that shops use.</summary>
internal static class Purse
{
    public const string Gold = "元宝";
    public const string Money = "金钱";
    public const string KeyPiece = "钥匙碎片";
    public const string LeitaiTicket = "擂台券";
    public const string ChallengeTicket = "副本挑战券";
    public const string Prayer = "祈福灵珠";
    public const string JourneyMoney = "RogueLike货币";

    /// <summary>The item that always has the same count as the challenge tickets.</summary>
    private const string TicketItem = "挑战券";

    public static int Have(this GameData data, string currency) => currency switch
    {
        Gold => data.Gold,
        Money => data.Money,
        KeyPiece => data.KeyPiece,
        LeitaiTicket => data.LeitaiTicket,
        ChallengeTicket or TicketItem => data.ChallengeTicket,
        _ => data.GetItemCount(currency),
    };

    public static bool TryPay(this GameData data, string currency, long price)
    {
        // A negative price would turn into a gain further down, so it is refused.
        if (price < 0 || data.Have(currency) < price)
            return false;
        data.Gain(currency, -price);
        return true;
    }

    public static void Gain(this GameData data, string currency, long count)
    {
        var sum = Sums.Add(data.Have(currency), count);
        switch (currency)
        {
            case Gold: data.Gold = sum; break;
            case Money:
                data.Money = sum;
                // Count ignores what isn't positive, so payments don't lower the total ever
                // gained.
                data.Count("gain_money", count);
                break;
            case KeyPiece:
                data.KeyPiece = sum;
                data.Count("gain_key", count);
                break;
            case LeitaiTicket: data.LeitaiTicket = sum; break;
            case ChallengeTicket or TicketItem:
                data.ChallengeTicket = sum;
                // Both names lead here, and field and item are written together so that neither
                // falls behind the other.
                SetItem(data, TicketItem, sum);
                break;
            default: SetItem(data, currency, sum); break;
        }
    }

    private static void SetItem(GameData data, string key, int count)
    {
        if (data.GetItemByKey(key) is { } item)
            item.Count = count;
        else
            data.AddItem(key, count);
    }
}

/// <summary>Amounts that a player has: never below nothing, never more than fits.</summary>
internal static class Sums
{
    /// <summary>
    /// The sum is made in long, so it can pass the int range before it is cut: 5 and -8 give 0, and
    /// 2,147,483,000 and 1,000 give int.MaxValue.
    /// </summary>
    public static int Add(int have, long more) => (int)Math.Clamp(have + more, 0, int.MaxValue);
}

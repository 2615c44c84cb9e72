/*
 * Turns a reward text into changes of a player's data and a list of what he got. Give splits the
 * text into lines and passes each to TryGive, which checks it, changes the GameData in place and
 * adds to the list. Merged then joins equal entries, and Tell makes such a list into words for a
 * message. A line that TryGive refuses is logged, and the next ones still count.
 */
namespace GameHost.Rules;

/// <summary>Gives players what reward texts promise: one thing a line, its kind, a colon and what it is.</summary>
public sealed class Grants(Random random)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Grants");

    private readonly Pieces pieces = new(random);

    /// <returns>What the player got, piece by piece. A line that can't be read is left out.</returns>
    public List<BonusDTO> Give(GameData data, string? reward, int times = 1)
    {
        var given = new List<BonusDTO>();
        // Each round reads the whole text again, so whatever is left to chance is drawn anew
        // instead of being multiplied. A null reward or zero times gives an empty list.
        for (var i = 0; i < times; i++)
            foreach (var line in (reward ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
                if (line.Split(':', 2) is not [var kind, var content] || !TryGive(data, kind, content, given))
                    logger.Error("奖励无法识别：[{0}]", line);
        return Merged(given);
    }

    /// <summary>For messages: "金钱×400，祈福灵珠×1".</summary>
    public static string Tell(IEnumerable<BonusDTO> given) =>
        string.Join("，", given.Select(bonus => $"{Name(bonus)}×{bonus.Count}"));

    private bool TryGive(GameData data, string kind, string content, List<BonusDTO> given)
    {
        var parts = content.Split('#', StringSplitOptions.RemoveEmptyEntries);
        switch (kind)
        {
            case "money" or "gold" or Purse.KeyPiece or Purse.LeitaiTicket or Purse.ChallengeTicket:
                // A floor without gold says "gold:".
                if (content.Length == 0)
                    return true;
                // A negative amount is refused, so a reward can't take from the purse. Zero is
                // accepted but not listed.
                if (!int.TryParse(content, out var amount) || amount < 0)
                    return false;
                // Only these two words differ from the purse's own keys; the other kinds are such
                // keys already.
                var currency = kind switch { "money" => Purse.Money, "gold" => Purse.Gold, _ => kind };
                data.Gain(currency, amount);
                if (amount > 0)
                    given.Add(kind switch
                    {
                        "money" => BonusDTO.MakeMoneyBonus(amount),
                        "gold" => BonusDTO.MakeBonus(BonusType.Gold, "", amount, ""),
                        _ => BonusDTO.MakeBonus(BonusType.OtherCurrency, kind, amount, ""),
                    });
                return true;

            case "card" or "item" or "currency":
                var count = 1;
                // The count may be left out: "card:x" gives one, "card:x#3" three. "card:x#0" and
                // "card:x#many" are refused.
                if (parts is not [var key, ..] || parts.Length > 1 && !int.TryParse(parts[1], out count) || count <= 0)
                    return false;
                // An unknown key must be refused before anything is changed. Currencies are looked
                // up among the items, too.
                if (kind == "card" ? Gamecard.GetCard(key) is null : Item.GetItem(key) is null)
                    return false;
                // Cards.Add also unlocks the card if the player can, which Gain wouldn't do.
                if (kind == "card")
                    Cards.Add(data, key, count);
                else
                    data.Gain(key, count);
                given.Add(BonusDTO.MakeBonus(
                    kind switch { "card" => BonusType.Card, "item" => BonusType.Item, _ => BonusType.OtherCurrency }, key, count, ""));
                return true;

            // One of several ids, how many, and their stars (0 leaves that to chance).
            case "taozhuang" or "synchroorb":
                if (parts.Length < 3 || !int.TryParse(parts[^2], out var howMany) || !int.TryParse(parts[^1], out var star)
                    || howMany <= 0)
                    return false;
                for (var i = 0; i < howMany; i++)
                {
                    // The last two parts are number and stars, so they stay out of the draw. With
                    // "a#b#2#0" Next(2) picks a or b, separately for each of the two pieces.
                    var id = parts[random.Next(parts.Length - 2)];
                    if (kind == "taozhuang" && pieces.Equipment(data, id, star) is { } piece)
                        given.Add(BonusDTO.MakeBonus(BonusType.Equip, piece.BeanID, 1, piece.UUID));
                    else if (kind == "synchroorb" && pieces.Orb(data, id, star) is { } orb)
                        given.Add(BonusDTO.MakeBonus(BonusType.SynchroOrb, orb.BeanID, 1, orb.UUID));
                    else
                        return false;
                }
                return true;

            default:
                return false;
        }
    }

    /// <summary>
    /// The UUID is part of the key, so pieces with different ones stay apart, while two entries of
    /// 400 money become one of 800. Adding as long keeps the sum from overflowing on the way.
    /// </summary>
    private static List<BonusDTO> Merged(List<BonusDTO> given) =>
    [
        .. given.GroupBy(bonus => (bonus.Type, bonus.ID, bonus.UUID))
            .Select(same => BonusDTO.MakeBonus(same.Key.Type, same.Key.ID, Sums.Add(0, same.Sum(bonus => (long)bonus.Count)), same.Key.UUID)),
    ];

    /// <summary>
    /// A currency without a showname among the items appears under its key.
    /// </summary>
    private static string? Name(BonusDTO bonus) => bonus.Type switch
    {
        BonusType.Money => Purse.Money,
        BonusType.Gold => Purse.Gold,
        BonusType.Card => Gamecard.GetCard(bonus.ID)?.showname,
        BonusType.Equip => EquipmentBean.Get(bonus.ID)?.showname,
        BonusType.SynchroOrb => SynchroOrbBean.Get(bonus.ID)?.showname,
        _ => Item.GetItem(bonus.ID)?.showname ?? bonus.ID,
    };
}

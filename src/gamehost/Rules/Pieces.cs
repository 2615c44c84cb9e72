/*
 * Builds random equipment and orbs and stores them in the player's data. Equipment and Orb look up
 * the row, settle the star, fill in the effects that depend on it, and only then add the result to
 * the player's list and counters; an unknown id gives null and changes nothing. AddEffect and
 * FillAmplified take a piece or orb that already exists and read its star, so the star must be set
 * before they run.
 */
namespace GameHost.Rules;

/// <summary>Rolls new equipment and orbs.</summary>
internal sealed class Pieces(Random random)
{
    private const int LowestStar = 2;

    // Out of a hundred, from two stars to five.
    private static readonly int[] chances = [50, 30, 15, 5];

    public EquipmentInstance? Equipment(GameData data, string set, int star = 0)
    {
        if (TaozhuangBean.Get(set) is not { equipments: { Length: > 0 } pieces })
            return null;
        star = Star(star);
        var row = pieces[random.Next(pieces.Length)];
        var main = Of(KeyValuesBean.GetList($"equip_main_{row.type}"));
        var piece = new EquipmentInstance(data.Domain)
        {
            UUID = Guid.NewGuid().ToString("N"),
            BeanID = row.id!,
            TaozhuangBeanID = set,
            Star = star,
            MainTrigger = new(data.Domain, false, main, Values(TriggerBean.Get(main)?.mainBaseValues)),
        };
        var first = KeyValuesBean.GetList("equip_sub_first");
        // The list holds one count for each star, beginning at two stars, so a piece with four
        // stars reads the third entry.
        for (var count = int.Parse(first[star - LowestStar], CultureInfo.InvariantCulture); count > 0; count--)
            AddEffect(piece);
        data.Equipments.Add(piece);
        if (star == ConstValues.EquipmentMaxStar)
            data.Count("own_equip5");
        return piece;
    }

    /// <summary>One that the piece doesn't have yet, as long as there are others.</summary>
    public void AddEffect(EquipmentInstance piece)
    {
        var all = KeyValuesBean.GetList("equip_sub");
        var others = all.Where(name => piece.SubTriggers.All(has => has.Name != name)).ToArray();
        // Once the piece has all the effects, the whole list is open again and an effect can
        // repeat.
        var name = Of(others.Length > 0 ? others : all);
        piece.SubTriggers.Add(new(piece.Domain, false, name, TriggerBean.Get(name)?.GetSubBaseValuesJoinList(piece.Star - 1) ?? ""));
    }

    public SynchroOrbInstance? Orb(GameData data, string id, int star = 0)
    {
        if (SynchroOrbBean.Get(id) is not { } row)
            return null;
        var orb = new SynchroOrbInstance(data.Domain)
        {
            UUID = Guid.NewGuid().ToString("N"),
            BeanID = id,
            Star = Star(star),
        };
        if (row.trigger is { } trigger)
            orb.MainTrigger = new(data.Domain, false, trigger.Name!, trigger.ArgvsString ?? "");
        FillAmplified(orb);
        data.SynchroOrbs.Add(orb);
        data.Count("own_orb");
        return orb;
    }

    /// <summary>An orb makes more cards stronger as it grows.</summary>
    public void FillAmplified(SynchroOrbInstance orb)
    {
        var most = SynchroOrbHelper.GetSynchroOrbMaxAmplifyCardsCount(orb.Star, orb.Level);
        var cards = Commons.GetAllCards().Where(card => !orb.AmplifyCards.ContainsKey(card)).ToList();
        // Cards that the orb already has count towards the limit, so a second call only adds what
        // is missing. It ends early when no other card is left.
        for (var count = orb.AmplifyCards.GetItems().Count; count < most && cards.Count > 0; count++)
        {
            var card = cards[random.Next(cards.Count)];
            cards.Remove(card);
            orb.AmplifyCards[card] = KeyValuesBean.GetInt("orb_amplify");
        }
    }

    private int Star(int asked)
    {
        // Any other number, such as the default 0, asks for a roll.
        if (asked is >= LowestStar and <= 5)
            return asked;
        var roll = random.Next(100);
        var star = 0;
        // A roll of 85 loses 50 and then 30, and the remaining 5 is below 15: index 2, four stars.
        // The chances must add up to 100, or a high roll would run past the array.
        while (roll >= chances[star])
            roll -= chances[star++];
        return LowestStar + star;
    }

    /// <summary>
    /// The list must not be empty, because index 0 is read even then.
    /// </summary>
    private string Of(string[] names) => names[random.Next(names.Length)];

    private static string Values(List<ArgvArray>? values) => string.Join('#', (values ?? []).Select(value => value.value));
}

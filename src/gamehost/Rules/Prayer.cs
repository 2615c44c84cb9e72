/*
 * Draws the cards of one prayer by weight and then checks them against a guarantee. Draw picks the
 * full count first and replaces the last card only if none is good enough, while a counter in the
 * player's key values remembers how many prayers have passed without an SSR.
 */
namespace GameHost.Rules;

/// <summary>What a prayer brings: at least one good card, and within a few prayers one of the best.</summary>
internal static class Prayer
{
    private const string SinceBest = "pray_since_ssr";
    /// <summary>
    /// From worst to best: the index serves as rank in each comparison, so the order matters.
    /// </summary>
    private static readonly string[] qualities = ["N", "R", "SR", "SSR"];

    public static List<string> Draw(GameData data, Random random)
    {
        var rows = PrayBean.GetAllBeans();
        var cards = Enumerable.Range(0, KeyValuesBean.GetInt("pray_count")).Select(_ => Pick(rows, random)).ToList();
        var since = data.Number(SinceBest) + 1;
        // This prayer counts too: with a limit of 10 and 9 prayers stored, since is 10 and an SSR
        // is due.
        var wanted = since >= KeyValuesBean.GetInt("pray_ssr_within") ? "SSR" : KeyValuesBean.GetString("pray_sure");
        var lowest = Array.IndexOf(qualities, wanted);
        if (cards.All(card => Quality(card) < lowest))
            cards[^1] = Pick(rows.Where(row => Quality(row) >= lowest).ToList(), random);
        data.KeyValues[SinceBest] = cards.Any(card => Quality(card) == qualities.Length - 1) ? "0" : since.ToString(CultureInfo.InvariantCulture);
        return [.. cards.Select(card => card.id!)];
    }

    private static int Quality(PrayBean row) => Array.IndexOf(qualities, Gamecard.GetCard(row.id)?.quality);

    private static PrayBean Pick(List<PrayBean> rows, Random random)
    {
        // Weights needn't add up to 1, since the roll is scaled by their sum. With weights 3 and
        // 1, a roll of 3.5 leaves 0.5 after the first row and falls below zero at the second.
        var roll = random.NextDouble() * rows.Sum(row => row.probability);
        foreach (var row in rows)
            if ((roll -= row.probability) < 0)
                return row;
        // Rounding can leave a tiny rest after the last row, which then wins.
        return rows[^1];
    }
}

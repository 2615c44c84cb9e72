namespace RV58.Server.Shared;

/// <summary>What equipment and orbs need to grow, and what they are worth when they are used up. Both follow the same tables.</summary>
internal static class LevelTables
{
    public const int Never = int.MaxValue;

    // By stars, from two on: experience from each level to the next.
    private static readonly int[][] needs =
    [
        [60, 75, 85, 100],
        [60, 75, 85, 100, 110, 120, 125, 140],
        [.. Enumerable.Range(0, 12).Select(i => 120 + i * 20)],
        [.. Enumerable.Range(0, 16).Select(i => 200 + i * 40)],
    ];

    private static readonly int[] worth = [50, 100, 200, 300];

    public static int[] Needs(int star) => star is >= 2 and <= 5 ? needs[star - 2] : throw new KeyNotFoundException($"No table for {star.Text()} stars");

    public static int MaxLevel(int star) => star is >= 2 and <= 5 ? Needs(star).Length : 0;

    public static int Need(int star, int level) => level >= 1 && level <= MaxLevel(star) ? Needs(star)[level - 1] : Never;

    public static int Money(int level, int exp) => level > 9 ? exp : exp / 2;

    public static int Worth(IEnumerable<IPiece> pieces) =>
        pieces.Sum(static piece => worth[Needs(piece.Star).Length / 4 - 1] + Needs(piece.Star).Take(piece.Level).Sum() + piece.Exp);

    /// <returns>How many levels divisible by four were reached.</returns>
    public static int LevelUp(int star, int exp, int maxLevel, ref int level, out int restExp, out int costMoney)
    {
        (restExp, costMoney) = (exp, 0);
        var fours = 0;
        // Who is at the top already keeps all.
        while (level < maxLevel && Need(star, level) is var need && restExp >= need)
        {
            restExp -= need;
            costMoney += Money(level, need);
            if (++level % 4 == 0)
                fours++;
        }
        return fours;
    }
}

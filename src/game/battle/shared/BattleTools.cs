namespace K7.BattleSystem;

/// <summary>
/// The dice of battles. A battle hands in its own, so that the same seed gives the same fight; whoever has none shares one.
/// </summary>
public static class BattleTools
{
    public const double FIXED_RANDOM_SEED = 0.5;

    /// <summary>Draws between two numbers give their middle.</summary>
    public static bool FakeRandomFlag;

    public static double GetRandom(double a, double b, Random? rnd = null)
    {
        var draw = FakeRandomFlag ? FIXED_RANDOM_SEED : (rnd ?? Random.Shared).NextDouble();
        return Math.Min(a, b) + Math.Abs(b - a) * draw;
    }

    /// <summary>Both ends may come.</summary>
    public static int GetRandomInt(int a, int b, Random? rnd = null) => (int)(rnd ?? Random.Shared).NextInt64(a, b + 1L);

    public static bool ProbabilityTest(double x, Random? rnd = null) => x >= 0 && (x >= 1 || x > GetRandom(0, 1, rnd));

    public static T? GetRandomElement<T>(IReadOnlyList<T> list, Random? rnd = null) =>
        list.Count == 0 ? default : list[GetRandomInt(0, list.Count - 1, rnd)];

    public static string GetString(string text) => text;
}

using System.Globalization;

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

/// <summary>Vectors as authors write them: "(1.5, 0, -2)", with or without the parentheses.</summary>
public static class BattleVectorUtility
{
    public static Vec2 ToVec2(string text)
    {
        Span<Range> parts = stackalloc Range[3];
        var numbers = Split(text, parts, 2);
        return Vec2.Get(Int(numbers[parts[0]]), Int(numbers[parts[1]]));

        static int Int(ReadOnlySpan<char> number) => int.Parse(number, NumberStyles.Integer, CultureInfo.InvariantCulture);
    }

    public static Vector2 ToVector2(string text)
    {
        Span<Range> parts = stackalloc Range[3];
        var numbers = Split(text, parts, 2);
        return new(Float(numbers[parts[0]]), Float(numbers[parts[1]]));
    }

    public static Vector3 ToVector3(string text)
    {
        Span<Range> parts = stackalloc Range[4];
        var numbers = Split(text, parts, 3);
        return new(Float(numbers[parts[0]]), Float(numbers[parts[1]]), Float(numbers[parts[2]]));
    }

    public static Quaternion ToQuaternion(string text)
    {
        Span<Range> parts = stackalloc Range[5];
        var numbers = Split(text, parts, 4);
        return new(Float(numbers[parts[0]]), Float(numbers[parts[1]]), Float(numbers[parts[2]]), Float(numbers[parts[3]]));
    }

    private static ReadOnlySpan<char> Split(string text, Span<Range> parts, int count)
    {
        var numbers = text.AsSpan().TrimStart('(').TrimEnd(')').Trim();
        if (numbers.Split(parts, ',') < count)
            throw new FormatException($"“{text}” has fewer than {count} numbers");
        return numbers;
    }

    private static float Float(ReadOnlySpan<char> number) =>
        float.Parse(number, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture);
}

/// <summary>Tells the story of a battle, line by line, to whoever listens.</summary>
public static class BattleLogger
{
    public delegate void OnGameInfo(string line);

    public static event OnGameInfo? onGameInfo;

    /// <summary>Somebody listens, so that a line is worth its making.</summary>
    public static bool IsHeard => onGameInfo is not null;

    /// <summary>An editor finds both of its files empty; elsewhere there are none.</summary>
    public static void Init()
    {
        if (!PlatformAware.IsEditor)
            return;
        File.WriteAllBytes("__GameLog.txt", []);
        File.WriteAllBytes("__CardLog.txt", []);
    }

    public static void GameInfo(string formatString, params ReadOnlySpan<object?> objs) =>
        onGameInfo?.Invoke(string.Format(System.Globalization.CultureInfo.InvariantCulture, formatString, objs));

    /// <summary>What happens to the cards is kept nowhere.</summary>
    public static void CardInfo(DateTime serverTime, string formatString, params ReadOnlySpan<object?> objs) { }
}

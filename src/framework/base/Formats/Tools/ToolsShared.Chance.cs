using System.Globalization;

namespace MLib;

// Whoever passes no generator draws from the shared one, which belongs to one thread at a time.
public abstract partial class ToolsShared
{
    private const double FIXED_RANDOM_SEED = 0.5;

    private static Random random = new NewRandom(Random.Shared.Next());

    /// <summary>Draws the middle every time, for self-checks.</summary>
    public static bool FakeRandomFlag { get; set; }

    public static void SetRandom(int seed) => random = new NewRandom(seed);

    /// <summary>At least the smaller of the two, and below the larger.</summary>
    public static double GetRandom(double a, double b, Random? rnd = null)
    {
        var (min, max) = (Math.Min(a, b), Math.Max(a, b));
        return min + (max - min) * (FakeRandomFlag ? FIXED_RANDOM_SEED : (rnd ?? random).NextDouble());
    }

    /// <summary>Both ends included.</summary>
    public static int GetRandomInt(int a, int b, Random? rnd = null)
    {
        var drawn = (int)Math.Floor(GetRandom(a, b + 1.0, rnd));
        return b < a ? drawn : Math.Min(drawn, b);
    }

    public static bool GetRandomBool(Random? rnd = null) => GetRandomInt(0, 1, rnd) != 0;

    /// <param name="p">From 0, never, to 1, always.</param>
    public static bool ProbabilityTest(double p, Random? rnd = null) => p >= 1 || (p >= 0 && p > GetRandom(0, 1, rnd));

    /// <summary>Nothing of an empty list is an empty text.</summary>
    public static string GetRandomElement(string[] list, Random? rnd = null) => GetRandomElement<string>(list, rnd) ?? "";

    public static T? GetRandomElement<T>(IReadOnlyList<T> list, Random? rnd = null) =>
        list.Count == 0 ? default : list[GetRandomInt(0, list.Count - 1, rnd)];

    public static T? GetRandomElement<T>(IEnumerable<T> items, Random? rnd = null)
    {
        var list = items.ToPooledList("GetRandomElementA");
        return GetRandomElementAndDispose(ref list, rnd);
    }

    public static T? GetRandomElementAndDispose<T>(ref KXPooledListT<T> list, Random? rnd = null)
    {
        var drawn = list.Count == 0 ? default : list[GetRandomInt(0, list.Count - 1, rnd)];
        list.Dispose();
        return drawn;
    }

    /// <summary>Draws so many different elements, in the order in which they were drawn; the list as it is if it has no more.</summary>
    public static List<T> GetRandomElementListInList<T>(List<T> list, int count, Random? rnd = null) =>
        GetRandomElementListInListNew(list, count, rnd);

    /// <inheritdoc cref="GetRandomElementListInList"/>
    public static List<T> GetRandomElementListInListNew<T>(List<T> list, int count, Random? rnd = null)
    {
        var drawn = GetRandomPLInListNew("GetRandomElementListInListNew", list, count, rnd);
        return drawn.ToListAndDispose();
    }

    /// <inheritdoc cref="GetRandomElementListInList"/>
    public static KXPooledListT<T> GetRandomPLInListNew<T>(string owner, List<T> list, int count, Random? rnd = null)
    {
        if (count >= list.Count)
            return KXPooledList.CreateFromList(owner, list);
        var copy = KXPooledList.CreateFromList("GetRandomPLInListNew", list);
        return GetRandomListInListAndDispose(owner, ref copy, count, rnd);
    }

    /// <summary>Takes the list over, and returns it if it has no more.</summary>
    /// <inheritdoc cref="GetRandomElementListInList"/>
    public static KXPooledListT<T> GetRandomListInListAndDispose<T>(
        string owner, ref KXPooledListT<T> list, int count, Random? rnd = null)
    {
        var from = list;
        list = default;
        if (count >= from.Count)
            return from;
        var drawn = KXPooledList.CreateWithInitCap<T>(owner, count);
        while (drawn.Count < count)
        {
            var i = GetRandomInt(0, from.Count - 1, rnd);
            drawn.Add(from[i]);
            from.RemoveAt(i);
        }
        from.Dispose();
        return drawn;
    }

    /// <summary>Draws so many elements in any order; the list itself if it has no more.</summary>
    public static List<T>? GenerateRandomListNotRepeat<T>(List<T>? list, int n)
    {
        if (list is null || n >= list.Count)
            return list;
        var shuffled = list.ToArray();
        Random.Shared.Shuffle(shuffled);
        return [.. shuffled.AsSpan(0, n)];
    }

    /// <summary>Reads names with their weights, as in "sword:3;shield" with ; and :.</summary>
    /// <param name="defaultWeight">Of names without one.</param>
    public static Dictionary<string, int> SplitStringByWeight(string content, char spliter1, char spliter2, int defaultWeight)
    {
        var weights = new Dictionary<string, int>();
        foreach (var part in content.Split(spliter1))
            if (part.Split(spliter2) is [var name, var weight, ..])
                weights.Add(name, int.Parse(weight, CultureInfo.InvariantCulture));
            else
                weights.Add(part, defaultWeight);
        return weights;
    }

    /// <summary>An element with three times the weight comes three times as often, one without weight never.</summary>
    public static T GetRandomElementByWeight<T>(IEnumerable<(T, float)> items)
    {
        var weighted = items.Where(one => one.Item2 > 0).ToList();
        if (weighted.Count == 0)
            throw new Exception("error GetRandomElementByWeight");
        var left = GetRandom(0, weighted.Sum(one => (double)one.Item2));
        foreach (var (item, weight) in weighted)
        {
            left -= weight;
            if (left < 0)
                return item;
        }
        return weighted[^1].Item1;
    }

    /// <inheritdoc cref="GetRandomElementByWeight{T}(IEnumerable{ValueTuple{T, float}})"/>
    public static T GetRandomElementByWeight<T>(IReadOnlyDictionary<T, float> dict) =>
        GetRandomElementByWeight(dict.Select(one => (one.Key, one.Value)));
}

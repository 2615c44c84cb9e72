using System.Globalization;

namespace MLib;

/// <summary>Small tools for texts, times, grids and chance that all games share.</summary>
public abstract class ToolsShared : KXCommonToolsShared
{
    private const double FIXED_RANDOM_SEED = 0.5;

    private const string ChineseTime = "子丑寅卯辰巳午未申酉戌亥";

    private static Random random = new NewRandom(Random.Shared.Next());

    private static readonly (ulong Value, string Word)[] units =
        [(1_0000_0000, "亿"), (1_0000, "万"), (1000, "千"), (100, "百"), (10, "十")];

    /// <summary>From 0 to 42, which is as far as the calendars of games go.</summary>
    private static readonly string[] chineseNumber =
        [.. Enumerable.Range(0, 43).Select(i => i == 0 ? "零" : NumberToChinese(i))];

    public static float Min(float f1, params ReadOnlySpan<float> values)
    {
        foreach (var one in values)
            f1 = Math.Min(f1, one);
        return f1;
    }

    public static int Min(int f1, params ReadOnlySpan<int> values)
    {
        foreach (var one in values)
            f1 = Math.Min(f1, one);
        return f1;
    }

    /// <summary>
    /// Steps between two cells of a grid of hexagons. The cells of a row are two columns apart; odd columns stand half a
    /// row further on.
    /// </summary>
    public static int GetDistance(int sourceX, int sourceY, int targetX, int targetY)
    {
        var halfRows = Math.Abs(2 * (targetY - sourceY) + Odd(targetX) - Odd(sourceX));
        // A step to the next half row is a step to the next column as well.
        var columnsLeft = Math.Max(Math.Abs(targetX - sourceX) - halfRows, 0);
        return halfRows + columnsLeft / 2;

        static int Odd(int x) => x % 2 == 1 ? 1 : 0;
    }

    // Whoever passes no generator draws from the shared one, which belongs to one thread at a time.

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

    /// <summary>As people say it in short: without the zeros inside, and nothing for 0.</summary>
    public static string NumberToChinese(long number) =>
        number < 0 ? "负" + ToChinese((ulong)-number) : ToChinese((ulong)number);

    private static string ToChinese(ulong number)
    {
        foreach (var (value, word) in units)
            if (number >= value)
                return (number is >= 10 and < 20 ? "" : ToChinese(number / value)) + word + ToChinese(number % value);
        return number == 0 ? "" : "一二三四五六七八九"[(int)number - 1].ToString();
    }

    /// <summary>Whether it is that double hour: 子 from midnight to two, and so on.</summary>
    public static bool IsChineseTime(DateTime t, string time) => time == ChineseTime[t.Hour / 2].ToString();

    public static string DateToString(DateTime date) =>
        $"{chineseNumber[date.Year]}年{chineseNumber[date.Month]}月{chineseNumber[date.Day]}日";

    public static string DateToString(string dateStr) =>
        DateToString(DateTime.TryParse(dateStr, CultureInfo.CurrentCulture, out var date)
            ? date
            : DateTime.ParseExact(dateStr, "yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture));

    /// <summary>Always with all four units.</summary>
    public static string FromSecondsToTime(long seconds) => string.Create(CultureInfo.InvariantCulture,
        $"{seconds / 86400}天{seconds / 3600 % 24}小时{seconds / 60 % 60}分{seconds % 60}秒");

    public static string StringToMultiLine(string content, int lineLength) => string.Join('\n', Pieces(content, lineLength));

    /// <summary>Without the white space at both ends.</summary>
    public static List<string> SplitLength(string SourceString, int Length) => [.. Pieces(SourceString.Trim(), Length)];

    public static string ToVertical(string value) => string.Join('\n', value.AsEnumerable()).TrimEnd('\n');

    /// <summary>[[red:...]] and [[yellow:...]] as rich text.</summary>
    public static string StringWithColorTag(string s) => s
        .Replace("[[red:", "<color='red'>", StringComparison.Ordinal)
        .Replace("[[yellow:", "<color=#DF6A00FF>", StringComparison.Ordinal)
        .Replace("]]", "</color>", StringComparison.Ordinal);

    /// <summary>Hides the middle, and the same text wherever else it stands.</summary>
    public static string ReplaceWithSpecialChar(string value, int startLen, int endLen, char specialChar)
    {
        var middle = value.Substring(startLen, value.Length - startLen - endLen);
        return value.Replace(middle, new string(specialChar, middle.Length), StringComparison.Ordinal);
    }

    /// <summary>Shows two characters of the name, or none of a short one. What is no address is nothing.</summary>
    public static string ReplaceEmailWithSpecialChar(string email, char specialChar)
    {
        var name = email?.IndexOf('@', StringComparison.Ordinal) ?? 0;
        return name > 0 ? ReplaceWithSpecialChar(email!, name < 3 ? 0 : 2, email!.Length - name, specialChar) : "";
    }

    /// <summary>What stands between each start marker and the next end marker behind it.</summary>
    public static List<string> GetAllSubstring(string content, string startStr, string endStr)
    {
        ArgumentException.ThrowIfNullOrEmpty(startStr);
        ArgumentException.ThrowIfNullOrEmpty(endStr);
        var found = new List<string>();
        if (startStr == endStr)
            return found;
        for (var at = 0; (at = content.IndexOf(startStr, at, StringComparison.Ordinal)) >= 0; at++)
        {
            var from = at + startStr.Length;
            if (content.IndexOf(endStr, from, StringComparison.Ordinal) is >= 0 and var to)
                found.Add(content[from..to]);
        }
        return found;
    }

    public static bool TableContainsStr(string[] table, string str) => table.Contains(str);

    /// <summary>Takes out all spaces, those inside as well.</summary>
    public static string Trim(string str) => str.Replace(" ", "", StringComparison.Ordinal);

    private static IEnumerable<string> Pieces(string text, int length) => text.Chunk(length).Select(piece => new string(piece));
}

/// <summary>A seed gives the same numbers on every platform and in every version.</summary>
public class NewRandom(int Seed) : Random(Seed)
{
    public NewRandom() : this(Environment.TickCount) { }
}

public static class ToolSharedExtensions
{
    public static void Shuffle<T>(this IList<T> list) => list.Shuffle(Random.Shared);
    public static int ToCeilingInt(this double value) => (int)Math.Ceiling(value);
}

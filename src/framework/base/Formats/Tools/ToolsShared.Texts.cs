using System.Globalization;

namespace MLib;

public abstract partial class ToolsShared
{
    private const string ChineseTime = "子丑寅卯辰巳午未申酉戌亥";

    private static readonly (ulong Value, string Word)[] units =
        [(1_0000_0000, "亿"), (1_0000, "万"), (1000, "千"), (100, "百"), (10, "十")];

    /// <summary>From 0 to 42, which is as far as the calendars of games go.</summary>
    private static readonly string[] chineseNumber =
        [.. Enumerable.Range(0, 43).Select(i => i == 0 ? "零" : NumberToChinese(i))];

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

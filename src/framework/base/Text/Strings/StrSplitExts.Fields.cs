using System.Globalization;

namespace MLib;

public static partial class StrSplitExts
{
    // A text has one field more than separators. With a maximum, which is 2 at least, the fields behind it are dropped,
    // not left in the last one.

    public static string[] SplitG(this string str, char split, int maxNeeded = int.MaxValue)
    {
        ArgumentNullException.ThrowIfNull(str);
        var most = Math.Max(maxNeeded, 2);
        var fields = str.Split(split, most == int.MaxValue ? most : most + 1);
        return fields.Length > most ? fields[..most] : fields;
    }

    public static string[] SplitNoGC(this string str, char split) => str.SplitG(split);

    public static List<string> SplitNoGC2List(this string str, char split, int maxNeeded = int.MaxValue) =>
        [.. str.SplitG(split, maxNeeded)];

    /// <summary>In a list that the caller disposes of.</summary>
    public static KXPooledListT<string> SplitGPL(this string str, string owner, char split, int maxNeeded = int.MaxValue)
    {
        ArgumentNullException.ThrowIfNull(str);
        var most = Math.Max(maxNeeded, 2);
        var fields = KXPooledList.CreateWithInitCap<string>(owner, Math.Min(str.AsSpan().Count(split) + 1, most));
        foreach (var field in str.AsSpan().Split(split))
        {
            if (fields.Count == most)
                break;
            fields.Add(str[field]);
        }
        return fields;
    }

    /// <summary>Reading them to the end gives back what they are kept in.</summary>
    public static KXPooledListT<string>.EnumHelper SplitGPLAsEnum(
        this string str, string owner, char split, int maxNeeded = int.MaxValue) =>
        str.SplitGPL(owner, split, maxNeeded).EnumAndDispose;

    /// <summary>Whole numbers; an empty field is 0, an empty text has none.</summary>
    public static List<int> SplitToIntGPL(this string str, char split, int maxNeeded = int.MaxValue)
    {
        ArgumentNullException.ThrowIfNull(str);
        var numbers = new List<int>();
        if (str.Length == 0)
            return numbers;
        // A field may be empty, a text that is one number may not.
        if (!str.Contains(split))
            return [int.Parse(str, CultureInfo.InvariantCulture)];
        foreach (var field in str.AsSpan().Split(split))
        {
            if (numbers.Count == Math.Max(maxNeeded, 2))
                break;
            var (start, length) = field.GetOffsetAndLength(str.Length);
            numbers.Add(new StrInStr(str, start, length).ToInt());
        }
        return numbers;
    }

    /// <summary>Where the fields are; an empty text has none.</summary>
    public static List<SubStringIndex> SplitEx(this string? str, char split, bool ignoreEmpty)
    {
        var fields = new List<SubStringIndex>();
        if (str.NullOrEmpty())
            return fields;
        foreach (var field in str.AsSpan().Split(split))
        {
            var (start, length) = field.GetOffsetAndLength(str.Length);
            if (length > 0 || !ignoreEmpty)
                fields.Add(new(start, length));
        }
        return fields;
    }
}

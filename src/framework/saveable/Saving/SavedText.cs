using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;

namespace KXFrameWork.SPojo;

/// <summary>Values as saved data has them: always text, and the same under every culture.</summary>
internal static class SavedText
{
    public static string Of(object value) => value switch
    {
        string text => text,
        int number => number.ToStringG(),
        IFormattable one => one.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "",
    };

    /// <summary>
    /// A value of any kind. Objects stand there as their ids; one that has none is null, and -1 in a list.
    /// </summary>
    public static string? OfAny(in Attr attr, object? value) => value switch
    {
        null or Saveable { IsNoPersistent: true } => null,
        Saveable child => Of(child.Id()),
        IEnumerable<Saveable?> children and ISList => IdsOf(children).toJson(),
        SList<float> numbers => OfReals(numbers.I),
        SList<double> numbers => OfReals(numbers.I),
        SList<string?> texts when texts.Contains(null) => texts.I.ConvertAll(static one => one ?? "").toJson(),
        ISList list => list.toJson(),
        _ => attr.Type?.UserTypeConverter?.SaveSimple(value) ?? Of(value),
    };

    public static List<int> IdsOf(IEnumerable<Saveable?> children) =>
        [.. children.Select(static one => one is { IsNoPersistent: false } ? one.Id() : -1)];

    /// <summary>With all digits. JSON has no infinity, but what is too large for a number is read as that; and nothing for NaN.</summary>
    private static string OfReals<T>(List<T> numbers) where T : IFloatingPointIeee754<T>
    {
        var text = new DefaultInterpolatedStringHandler(numbers.Count * 8, 0, CultureInfo.InvariantCulture);
        text.AppendLiteral("[");
        foreach (var one in numbers)
        {
            if (one is var number && T.IsFinite(number))
                text.AppendFormatted(number);
            else
                text.AppendLiteral(T.IsNaN(number) ? "0" : T.IsNegative(number) ? "-1e999" : "1e999");
            text.AppendLiteral(",");
        }
        var written = text.ToStringAndClear();
        return numbers.Count == 0 ? "[]" : string.Concat(written.AsSpan(0, written.Length - 1), "]");
    }

    /// <summary>Reads the items of a list of numbers or texts. False when the text is no such list.</summary>
    public static bool Read(ReadOnlySpan<byte> json, ISList list) => list switch
    {
        SList<int> numbers => QuillJSONV2Facade.NumberListFromJsonByV2(json, numbers.I),
        SList<long> numbers => QuillJSONV2Facade.NumberListFromJsonByV2(json, numbers.I),
        SList<float> numbers => QuillJSONV2Facade.NumberListFromJsonByV2(json, numbers.I),
        SList<double> numbers => QuillJSONV2Facade.NumberListFromJsonByV2(json, numbers.I),
        SList<string> texts => ReadTexts(Encoding.UTF8.GetString(json), texts.I),
        _ => false,
    };

    private static bool ReadTexts(string json, List<string> texts)
    {
        List<object>? read = null;
        if (QuillJSONV2Facade.StringListFromJsonByV2(json, ref read) is null)
            return false;
        texts.AddRange(read.Cast<string>());
        return true;
    }
}

using System.Globalization;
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
        ISList list => list.toJson(),
        _ => attr.Type?.UserTypeConverter?.SaveSimple(value) ?? Of(value),
    };

    public static List<int> IdsOf(IEnumerable<Saveable?> children) =>
        [.. children.Select(static one => one is { IsNoPersistent: false } ? one.Id() : -1)];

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

using System.Collections;
using System.Globalization;
using System.Text;
using MLib.FlexBuffers;

namespace KXFrameWork.SPojo;

/// <summary>The saved attributes of one object, by position. Reading a value as something that it isn't throws.</summary>
public interface IPojoSaved
{
    int Count { get; }

    string Key(int i);

    /// <summary>The position of an attribute, or -1.</summary>
    int IndexOf(string key);

    /// <summary>The attribute of a class that a key means; null when the class has none of that name.</summary>
    AttrTypeEx? TypeOf(AttrTypeTable owner, int i) => owner[Key(i)] ?? owner.Free;

    bool IsNull(int i);

    // Each type may be given as text, too.

    int GetInt(int i);
    long GetLong(int i);
    float GetFloat(int i);
    double GetDouble(int i);
    string GetString(int i);

    /// <summary>What <see cref="GetString"/> gives, as bytes for those who read on.</summary>
    ReadOnlySpan<byte> GetUtf8(int i);
}

internal static class SPojoSavedExts
{
    /// <summary>The id in a record, or null when there is anything else.</summary>
    public static int? IdAt(this IPojoSaved record, int i)
    {
        try
        {
            return record.IsNull(i) ? null : record.GetInt(i);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            return null;
        }
    }
}

/// <summary>A record that stays in the text that was received: most values are numbers, which need no text of their own.</summary>
/// <param name="first">The place of the first value in the text.</param>
internal sealed class SavedByText(string family, int id, ReceivedText text, SavedNames names, int first)
    : SavedEntry(family, id), IPojoSaved
{
    private static readonly CultureInfo culture = CultureInfo.InvariantCulture;

    public override IPojoSaved Record => this;
    public int Count => names.Count;
    public string Key(int i) => names[i];
    public int IndexOf(string key) => names.IndexOf(key);
    public AttrTypeEx? TypeOf(AttrTypeTable owner, int i) => names.TypeOf(owner, i);
    public bool IsNull(int i) => text[first + i].IsNull;

    public int GetInt(int i) =>
        int.TryParse(GetUtf8(i), NumberStyles.Integer, culture, out var number) ? number : Convert.ToInt32(Rounded(i));

    public long GetLong(int i) =>
        long.TryParse(GetUtf8(i), NumberStyles.Integer, culture, out var number) ? number : Convert.ToInt64(Rounded(i));

    public float GetFloat(int i) => float.Parse(GetUtf8(i), NumberStyles.Float, culture);
    public double GetDouble(int i) => double.Parse(GetUtf8(i), NumberStyles.Float, culture);

    public string GetString(int i) => Encoding.UTF8.GetString(GetUtf8(i));
    public ReadOnlySpan<byte> GetUtf8(int i) => text.Read(text[first + i]);

    /// <summary>Whoever wrote a whole number with a point in it wrote a number, not a text.</summary>
    private double Rounded(int i) => text[first + i].IsText ? throw new FormatException(GetString(i)) : GetDouble(i);
}

/// <summary>A record that was read into a dictionary.</summary>
internal sealed class SavedByDict : SavedEntry, IPojoSaved
{
    private static readonly CultureInfo culture = CultureInfo.InvariantCulture;

    private readonly DictionaryEntry[] entries;

    public SavedByDict(string family, int id, IDictionary record) : base(family, id)
    {
        entries = new DictionaryEntry[record.Count];
        record.CopyTo(entries, 0);
    }

    public override IPojoSaved Record => this;
    public int Count => entries.Length;
    public string Key(int i) => (string)entries[i].Key;
    public int IndexOf(string key) => Array.FindIndex(entries, one => (string)one.Key == key);
    public bool IsNull(int i) => entries[i].Value is null;
    public int GetInt(int i) => Convert.ToInt32(entries[i].Value, culture);
    public long GetLong(int i) => Convert.ToInt64(entries[i].Value, culture);
    public float GetFloat(int i) => Convert.ToSingle(entries[i].Value, culture);
    public double GetDouble(int i) => Convert.ToDouble(entries[i].Value, culture);
    public string GetString(int i) => SavedText.Of(entries[i].Value!);
    public ReadOnlySpan<byte> GetUtf8(int i) => Encoding.UTF8.GetBytes(GetString(i));
}

/// <summary>A record that stays where it is in a FlexBuffers archive.</summary>
internal sealed class SavedByFlex(string family, int id, FlxMap record) : SavedEntry(family, id), IPojoSaved
{
    private readonly FlxVector keys = record.Keys;

    public override IPojoSaved Record => this;
    public int Count => record.Length;
    public string Key(int i) => keys[i].AsString;
    public int IndexOf(string key) => record.KeyIndex(key);
    public bool IsNull(int i) => record.ValueByIndex(i).IsNull;
    public int GetInt(int i) => record.ValueByIndex(i).AsIntSmart;
    public float GetFloat(int i) => (float)GetDouble(i);
    public double GetDouble(int i) => record.ValueByIndex(i).AsDoubleSmart;

    public long GetLong(int i) => record.ValueByIndex(i) is { ValueType: not FlxValue.Type.String } number
        ? number.AsLong
        : long.Parse(GetString(i), CultureInfo.InvariantCulture);

    public string GetString(int i) => record.ValueByIndex(i).AsString;
    public ReadOnlySpan<byte> GetUtf8(int i) => record.ValueByIndex(i).AsStringBIB.Span;
}

using System.Globalization;
using System.Text;
using System.Text.Json;

namespace KXFrameWork.SPojo;

/// <summary>A record that stays in the text that was received: most values are numbers, which need no text of their own.</summary>
internal sealed class SavedByText : IPojoSaved
{
    private static readonly CultureInfo culture = CultureInfo.InvariantCulture;

    private readonly byte[] utf8;
    private readonly Field[] fields;

    private SavedByText(byte[] utf8, Field[] fields) => (this.utf8, this.fields) = (utf8, fields);

    /// <summary>Where a value stands; without its quotes if it has some.</summary>
    private readonly record struct Field(string Name, int Start, int Length, JsonTokenType Kind, bool Escaped);

    public int Count => fields.Length;

    /// <summary>Adds the records of a text to an archive. Throws when it isn't strict JSON.</summary>
    public static void Read(string json, SavedArchive archive)
    {
        var utf8 = Encoding.UTF8.GetBytes(json);
        var reader = new Utf8JsonReader(utf8);
        var fields = new List<Field>();
        Field[] last = [];
        Expect(ref reader, JsonTokenType.StartObject);
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var saveName = reader.GetString()!;
            Expect(ref reader, JsonTokenType.StartObject);
            fields.Clear();
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                // Objects of a class come with the same attributes one after the other.
                var name = fields.Count < last.Length && reader.ValueTextEquals(last[fields.Count].Name)
                    ? last[fields.Count].Name
                    : reader.GetString()!;
                fields.Add(ReadValue(ref reader, name));
            }
            archive.Add(saveName, new SavedByText(utf8, last = [.. fields]));
        }
        if (reader.Read())
            throw new JsonException();
    }

    public string Key(int i) => fields[i].Name;

    public int IndexOf(string key)
    {
        for (var i = 0; i < fields.Length; i++)
            if (fields[i].Name == key)
                return i;
        return -1;
    }

    public bool IsNull(int i) => fields[i].Kind == JsonTokenType.Null;

    public int GetInt(int i) =>
        int.TryParse(Utf8(i), NumberStyles.Integer, culture, out var number) ? number : Convert.ToInt32(Rounded(i));

    public long GetLong(int i) =>
        long.TryParse(Utf8(i), NumberStyles.Integer, culture, out var number) ? number : Convert.ToInt64(Rounded(i));

    public float GetFloat(int i) => float.Parse(Utf8(i), NumberStyles.Float, culture);
    public double GetDouble(int i) => double.Parse(Utf8(i), NumberStyles.Float, culture);

    public string GetString(int i) => fields[i].Escaped ? Unescaped(i) : Encoding.UTF8.GetString(Utf8(i));

    private static Field ReadValue(ref Utf8JsonReader reader, string name)
    {
        reader.Read();
        var start = (int)reader.TokenStartIndex;
        var (kind, escaped) = (reader.TokenType, reader.ValueIsEscaped);
        reader.Skip();
        var length = (int)reader.BytesConsumed - start;
        return kind == JsonTokenType.String
            ? new(name, start + 1, length - 2, kind, escaped)
            : new(name, start, length, kind, false);
    }

    private static void Expect(ref Utf8JsonReader reader, JsonTokenType kind)
    {
        if (!reader.Read() || reader.TokenType != kind)
            throw new JsonException();
    }

    private ReadOnlySpan<byte> Utf8(int i) => utf8.AsSpan(fields[i].Start, fields[i].Length);

    /// <summary>Whoever wrote a whole number with a point in it wrote a number, not a text.</summary>
    private double Rounded(int i) => fields[i].Kind == JsonTokenType.Number ? GetDouble(i) : throw new FormatException(GetString(i));

    private string Unescaped(int i)
    {
        var reader = new Utf8JsonReader(utf8.AsSpan(fields[i].Start - 1, fields[i].Length + 2));
        reader.Read();
        return reader.GetString()!;
    }
}

using System.Globalization;
using System.Text;

namespace KXFrameWork.SPojo;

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

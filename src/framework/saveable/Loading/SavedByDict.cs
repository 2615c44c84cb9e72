using System.Collections;
using System.Globalization;
using System.Text;

namespace KXFrameWork.SPojo;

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

using System.Globalization;
using MLib.FlexBuffers;

namespace KXFrameWork.SPojo;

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

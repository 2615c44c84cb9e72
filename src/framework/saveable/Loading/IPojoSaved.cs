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

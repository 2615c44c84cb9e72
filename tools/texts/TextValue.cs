namespace Texts;

/// <summary>A piece of an authored file: a bare value, a list or a map.</summary>
public abstract record TextValue(Place Place);

/// <param name="IsQuoted">Quoted text is text, even if it is empty or reads like a number.</param>
public sealed record TextScalar(Place Place, string Value, bool IsQuoted = false) : TextValue(Place)
{
    public bool IsNothing => !IsQuoted && Value is "" or "~" or "null";

    /// <summary>Null when it says neither yes nor no.</summary>
    public bool? Truth => Value switch
    {
        "true" or "yes" or "on" => true,
        "false" or "no" or "off" => false,
        _ => null,
    };
}

public sealed record TextList(Place Place, IReadOnlyList<TextValue> Items) : TextValue(Place);

public sealed record TextMap(Place Place, IReadOnlyList<KeyValuePair<TextScalar, TextValue>> Items) : TextValue(Place)
{
    public TextValue? Find(string key)
    {
        foreach (var (name, value) in Items)
        {
            if (name.Value == key)
                return value;
        }
        return null;
    }
}

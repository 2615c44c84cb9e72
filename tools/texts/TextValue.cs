using System.Globalization;

namespace Texts;

/// <summary>A piece of an authored file: a bare value, a list or a map.</summary>
public abstract record TextValue(Place Place)
{
    /// <summary>It and everything in it, each with the members that lead there: "Floors.Id". Items of a list are where the list is.</summary>
    public IEnumerable<(string Path, TextValue Value)> Within(string path = "")
    {
        yield return (path, this);
        var inner = this switch
        {
            TextList list => list.Items.SelectMany(item => item.Within(path)),
            TextMap map => map.Items.SelectMany(item => item.Value.Within(path == "" ? item.Key.Value : $"{path}.{item.Key.Value}")),
            _ => [],
        };
        foreach (var one in inner)
            yield return one;
    }
}

/// <param name="IsQuoted">Quoted text is text, even if it is empty or reads like a number.</param>
/// <param name="IsBlock">Its lines are as they stand in the file, from the next one on.</param>
public sealed record TextScalar(Place Place, string Value, bool IsQuoted = false, bool IsBlock = false) : TextValue(Place)
{
    /// <summary>Where one of its letters is written.</summary>
    public Place At(int letter)
    {
        var before = Value.AsSpan(0, letter);
        return IsBlock
            ? new(Place.File, Place.Line + 1 + before.Count('\n'))
            : Place with { Column = Place.Column + letter + (IsQuoted ? 1 + before.Count('\n') : 0) };
    }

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

/// <summary>Reads numbers as people write them, whatever their country.</summary>
public static class Numbers
{
    public static bool TryReal(TextValue? value, out double number)
    {
        number = 0;
        return value is TextScalar { Value: var text } && double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
    }

    /// <summary>One number or a list of them; null when it is anything else.</summary>
    public static float[]? Of(TextValue value)
    {
        if (TryReal(value, out var single))
            return [(float)single];
        if (value is not TextList list)
            return null;
        var numbers = new float[list.Items.Count];
        for (var i = 0; i < numbers.Length; i++)
        {
            if (!TryReal(list.Items[i], out var number))
                return null;
            numbers[i] = (float)number;
        }
        return numbers;
    }
}

using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace KXFrameWork.Common.Inner;

/// <summary>Reads JSON and minds little how it is written: commas may be missing, or be too many.</summary>
internal ref struct QuillJSONGReader(ReadOnlySpan<char> json, int index)
{
    private readonly ReadOnlySpan<char> json = json;

    public int Index { get; private set; } = index;

    /// <summary>A damaged object or array is null where it stands. Only what is no value at all counts as a failure.</summary>
    public object? ReadValue(ref bool success)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        Skip(" \t\n\r");
        var rest = json[Math.Min(Index, json.Length)..];
        switch (rest)
        {
            case ['{', ..]: return ReadObject();
            case ['[', ..]: return ReadArray();
            case ['"', ..]: return ReadString();
            case ['t', 'r', 'u', 'e', ..]: Index += 4; return true;
            case ['f', 'a', 'l', 's', 'e', ..]: Index += 5; return false;
            case ['n', 'u', 'l', 'l', ..]: Index += 4; return null;
            case ['-' or (>= '0' and <= '9'), ..]:
                Skip("0123456789+-.eE");
                return double.Parse(rest[..(Index - (json.Length - rest.Length))], NumberStyles.Float, CultureInfo.InvariantCulture);
            default: success = false; return null;
        }
    }

    /// <summary>From an opening quote to behind the closing one. Null when there is none.</summary>
    public string? ReadString()
    {
        var text = new StringBuilder();
        for (Index++; Index < json.Length; Index++)
            switch (json[Index..])
            {
                case ['"', ..]:
                    Index++;
                    return text.ToString();
                case ['\\', 'u', _, _, _, _, ..]:
                    text.Append((char)ushort.Parse(json.Slice(Index + 2, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture));
                    Index += 5;
                    break;
                case ['\\', 'u', ..] or ['\\']:
                    return null;
                case ['\\', var escaped, ..]:
                    if ("\"\\/bfnrt".IndexOf(escaped) is >= 0 and var known)
                        text.Append("\"\\/\b\f\n\r\t"[known]);
                    Index++;
                    break;
                default:
                    text.Append(json[Index]);
                    break;
            }
        return null;
    }

    private Hashtable? ReadObject()
    {
        var read = new Hashtable();
        for (Index++; !IsAtEnd('}');)
        {
            if (json[Index..] is not ['"', ..] || ReadString() is not { } name)
                return null;
            Skip(" \t\n\r");
            if (json[Index..] is not [':', ..])
                return null;
            Index++;
            var success = true;
            read[name] = ReadValue(ref success);
            if (!success)
                return null;
        }
        return Index++ < json.Length ? read : null;
    }

    private List<object?>? ReadArray()
    {
        var read = new List<object?>();
        for (Index++; !IsAtEnd(']');)
        {
            var success = true;
            read.Add(ReadValue(ref success));
            if (!success)
                return null;
        }
        return Index++ < json.Length ? read : null;
    }

    private bool IsAtEnd(char bracket)
    {
        Skip(", \t\n\r");
        return Index >= json.Length || json[Index] == bracket;
    }

    private void Skip(string chars)
    {
        while (Index < json.Length && chars.Contains(json[Index]))
            Index++;
    }
}

/*
 * Walks a value from the outside in and appends it to one StringBuilder. Write for a FlxValue
 * chooses by type, and hands maps and vectors to the other two Write methods, which call it again
 * for each element with a longer indent. These calls share the text, the depth and the count of
 * values left, so the limits hold for all that one instance writes. ToString gives the text so
 * far.
 */
using System.Globalization;
using System.Text;
using Type = MLib.FlexBuffers.FlxValue.Type;

namespace MLib.FlexBuffers;

/// <summary>Writes values as JSON, for people to read.</summary>
/// <param name="pretty">With a line for each element.</param>
internal sealed class FlxJson(byte[] buffer, bool pretty)
{
    private const int MaxDepth = 512;

    private readonly StringBuilder text = new();

    /// <summary>
    /// A value has a slot of its own, and a key at most one for each value. Damaged data can hold itself, over and over.
    /// </summary>
    private long valuesLeft = 2L * buffer.Length;
    private int depth;

    /// <summary>
    /// Puts left before the first bracket, since Write uses it only after line breaks.
    /// </summary>
    public static FlxJson Pretty(byte[] buffer, string left, bool childrenOnly)
    {
        var json = new FlxJson(buffer, pretty: true);
        if (!childrenOnly)
            json.text.Append(left);
        return json;
    }

    public override string ToString() => text.ToString();

    public FlxJson Write(FlxValue value, string left = "")
    {
        // Keys are counted too, since they come through here. A value inside more than 512 open
        // brackets is refused, which bounds how deep the calls go.
        if (--valuesLeft < 0 || depth > MaxDepth)
            throw new Exception("Too many values in one another");
        switch (value.ValueType)
        {
            case Type.Null:
                text.Append("null");
                break;
            case Type.Int or Type.IndirectInt:
                text.Append(CultureInfo.InvariantCulture, $"{value.AsLong}");
                break;
            case Type.Uint or Type.IndirectUInt:
                text.Append(CultureInfo.InvariantCulture, $"{value.AsULong}");
                break;
            case Type.Float or Type.IndirectFloat:
                text.Append(CultureInfo.InvariantCulture, $"{value.AsDouble}");
                break;
            case Type.Bool:
                text.Append(value.AsBool ? "true" : "false");
                break;
            case Type.Key or Type.String:
                WriteText(value.AsString);
                break;
            // JSON has no type for bytes, so a blob is a string in Base64 and looks like any
            // other.
            case Type.Blob:
                text.Append('"').Append(Convert.ToBase64String(value.AsBlob)).Append('"');
                break;
            case Type.Map:
                Write(value.AsMap, left);
                break;
            case var type when type.IsAVector():
                Write(value.AsVector, left);
                break;
            default:
                throw new Exception($"Unexpected type {value.ValueType}");
        }
        return this;
    }

    /// <summary>
    /// With pretty, a vector of one 7 is a bracket, a line with 7 two spaces further in than left,
    /// and the closing bracket on a line that starts with left.
    /// </summary>
    public FlxJson Write(FlxVector vector, string left = "")
    {
        Begin('[');
        for (var i = 0; i < vector.Length; i++)
        {
            BeginElement(i, left);
            Write(vector[i], left + "  ");
        }
        return End(']', left);
    }

    public FlxJson Write(FlxMap map, string left = "")
    {
        Begin('{');
        // Keys and values are in the same order, so one index gives a pair.
        var (keys, values) = (map.Keys, map.Values);
        for (var i = 0; i < map.Length; i++)
        {
            BeginElement(i, left);
            Write(keys[i]);
            text.Append(pretty ? " : " : ":");
            Write(values[i], left + "  ");
        }
        return End('}', left);
    }

    private void Begin(char bracket)
    {
        depth++;
        text.Append(bracket);
    }

    /// <summary>
    /// The comma comes before each element but the first, so none is left behind the last.
    /// </summary>
    private void BeginElement(int index, string left)
    {
        if (index > 0)
            text.Append(',');
        if (pretty)
            text.Append('\n').Append(left).Append("  ");
    }

    private FlxJson End(char bracket, string left)
    {
        depth--;
        if (pretty)
            text.Append('\n').Append(left);
        text.Append(bracket);
        return this;
    }

    /// <summary>
    /// Escapes what JSON doesn't allow inside a string, and the slash, which it allows either way.
    /// Other characters stay as they are, also those beyond ASCII.
    /// </summary>
    private void WriteText(string value)
    {
        text.Append('"');
        foreach (var c in value)
            switch (c)
            {
                case '\\' or '"' or '/':
                    text.Append('\\').Append(c);
                    break;
                case '\n':
                    text.Append("\\n");
                    break;
                case '\r':
                    text.Append("\\r");
                    break;
                case '\t':
                    text.Append("\\t");
                    break;
                case < ' ':
                    text.Append(CultureInfo.InvariantCulture, $"\\u{(int)c:x4}");
                    break;
                default:
                    text.Append(c);
                    break;
            }
        text.Append('"');
    }
}

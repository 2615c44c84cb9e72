/*
 * Reads the JSON text of an archive in one pass and notes where each value stands, so that values
 * become numbers or strings only when asked for. The text is copied as UTF-8 into a rented array;
 * a second rented array holds start, length and kind of the values, record after record. Each
 * record added to the archive keeps the index of its first value and finds the others by position.
 * The arrays go back when the archive is disposed, after which no record may be read.
 */
using System.Buffers;
using System.Buffers.Text;
using System.Text;
using System.Text.Json;

namespace KXFrameWork.SPojo;

/// <summary>The text of an archive, and where its values stand. It is in pooled memory, so nobody may read it after the pass.</summary>
internal sealed class ReceivedText : IDisposable
{
    private readonly byte[] utf8;
    private readonly Value[] values;
    /// <summary>
    /// A rented array may be longer than asked for, so this bounds what is parsed.
    /// </summary>
    private readonly int length;

    private ReceivedText(string json)
    {
        utf8 = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetByteCount(json));
        length = Encoding.UTF8.GetBytes(json, utf8);
        // There is a colon before each value.
        values = ArrayPool<Value>.Shared.Rent(utf8.AsSpan(0, length).Count((byte)':'));
    }

    /// <summary>Without its quotes if it has some.</summary>
    public readonly record struct Value(int Start, int LengthAndKind)
    {
        /// <summary>
        /// The kind is in the two low bits, 0 for numbers, booleans, objects and arrays. A plain
        /// text of 3 bytes is 3 &lt;&lt; 2 | 1 = 13.
        /// </summary>
        public const int Text = 1, Escaped = 2, Null = 3;

        public int Length => LengthAndKind >> 2;
        public bool IsNull => (LengthAndKind & 3) == Null;
        public bool IsEscaped => (LengthAndKind & 3) == Escaped;
        public bool IsText => (LengthAndKind & 3) is Text or Escaped;
    }

    public Value this[int i] => values[i];

    /// <summary>Adds the records of a text to an archive. Throws when it isn't strict JSON.</summary>
    public static void Read(string json, SavedArchive archive)
    {
        var text = new ReceivedText(json);
        // Set before parsing, so that disposing the archive after a JsonException gives the arrays
        // back.
        archive.Text = text;
        text.Read(archive);
    }

    public ReadOnlySpan<byte> Read(Value value)
    {
        if (!value.IsEscaped)
            return utf8.AsSpan(value.Start, value.Length);
        // Takes the quotes in again, as the reader unescapes only a whole token. Unescaping never
        // lengthens a text, so value.Length bytes suffice.
        var reader = new Utf8JsonReader(utf8.AsSpan(value.Start - 1, value.Length + 2));
        reader.Read();
        var text = new byte[value.Length];
        return text.AsSpan(0, reader.CopyString(text));
    }

    public void Dispose()
    {
        ArrayPool<byte>.Shared.Return(utf8);
        ArrayPool<Value>.Shared.Return(values);
    }

    private void Read(SavedArchive archive)
    {
        var reader = new Utf8JsonReader(utf8.AsSpan(0, length));
        var (family, count) = (new SavedFamily(""), 0);
        var fresh = new List<string>();
        Expect(ref reader, JsonTokenType.StartObject);
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var id = ReadSaveName(ref reader, archive, ref family);
            Expect(ref reader, JsonTokenType.StartObject);
            fresh.Clear();
            var (names, first, same) = (family.Names, count, true);
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                var i = count - first;
                var known = i < names.Count && reader.ValueTextEquals(names[i]);
                same &= known;
                fresh.Add(known ? names[i] : reader.GetString()!);
                values[count++] = ReadValue(ref reader);
            }
            // The count catches a record that merely begins like the last: a, b after a, b, c.
            // Names are replaced, not altered, as earlier records still use the old ones.
            if (!same || fresh.Count != names.Count)
                family.Names = names = new([.. fresh]);
            if (id is not null)
                archive.Add(new SavedByText(family.Name, id.Value, this, names, first), family);
        }
        if (reader.Read())
            throw new JsonException();
    }

    /// <summary>Most records are of the same family as the one before.</summary>
    private static int? ReadSaveName(ref Utf8JsonReader reader, SavedArchive archive, ref SavedFamily family)
    {
        // For "Hero:12" the colon is at 4 and 2 bytes are used, 4 + 1 + 2 = 7, the whole name.
        // "Hero:12x" fails this and goes to Split.
        var name = reader.ValueSpan;
        if (!reader.ValueIsEscaped && name.IndexOf((byte)':') is > 0 and var colon
            && Utf8Parser.TryParse(name[(colon + 1)..], out int id, out var used) && colon + 1 + used == name.Length)
        {
            if (!Ascii.Equals(name[..colon], family.Name))
                family = archive.FamilyOf(Encoding.UTF8.GetString(name[..colon]));
            return id;
        }
        if (archive.Split(reader.GetString()!) is not var (other, number))
            return null;
        family = archive.FamilyOf(other);
        return number;
    }

    private static Value ReadValue(ref Utf8JsonReader reader)
    {
        reader.Read();
        var start = (int)reader.TokenStartIndex;
        // Taken before Skip, which moves the reader from an opening bracket to the closing one.
        var (kind, escaped) = (reader.TokenType, reader.ValueIsEscaped);
        reader.Skip();
        var size = (int)reader.BytesConsumed - start;
        return kind == JsonTokenType.String
            ? new(start + 1, (size - 2) << 2 | (escaped ? Value.Escaped : Value.Text))
            : new(start, size << 2 | (kind == JsonTokenType.Null ? Value.Null : 0));
    }

    private static void Expect(ref Utf8JsonReader reader, JsonTokenType kind)
    {
        if (!reader.Read() || reader.TokenType != kind)
            throw new JsonException();
    }
}

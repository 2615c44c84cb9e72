using System.Buffers.Binary;
using System.Text;
using Type = MLib.FlexBuffers.FlxValue.Type;

namespace MLib.FlexBuffers;

/// <summary>
/// Builds one buffer. Values go on a stack; the end of a vector or map writes those that were added since its start and
/// puts the container in their place. The last one is the root.
/// </summary>
/// <param name="size">About how many bytes there will be.</param>
public sealed partial class FlexBuffer(int size = 2048, FlexBuffer.Options options = FlexBuffer.ShareAll)
{
    private readonly List<StackValue> stack = [];
    private readonly Dictionary<string, StackValue> strings = [];
    private readonly Dictionary<string, StackValue> keys = [];

    /// <summary>Zero from <see cref="end"/> on, so that padding is.</summary>
    private byte[] bytes = new byte[size];
    private int end;
    private bool finished;

    public Type AddNull() => Push(StackValue.Null);
    public Type Add(long value) => Push(new(value));
    public Type Add(ulong value) => Push(new(value));
    public Type Add(double value) => Push(new(value));
    public Type Add(bool value) => Push(new(value));

    public Type Add(string value)
    {
        if (strings.TryGetValue(value, out var known))
            return Push(known);
        var length = Encoding.UTF8.GetByteCount(value);
        var added = Begin(Type.String, length);
        Encoding.UTF8.GetBytes(value, Extend(length));
        Extend(1);
        if (HasOption(Options.ShareStrings))
            strings.Add(value, added);
        return Push(added);
    }

    public Type Add(byte[] value)
    {
        var added = Begin(Type.Blob, value.Length);
        value.CopyTo(Extend(value.Length));
        return Push(added);
    }

    // Numbers outside their container, which then has smaller slots.
    public Type AddIndirect(long value) => AddIndirect(new StackValue(value), Type.IndirectInt);
    public Type AddIndirect(ulong value) => AddIndirect(new StackValue(value), Type.IndirectUInt);
    public Type AddIndirect(double value) => AddIndirect(new StackValue(value), Type.IndirectFloat);

    /// <summary>Each value of a map comes behind its key.</summary>
    public void AddKey(string key)
    {
        if (!keys.TryGetValue(key, out var added))
        {
            if (key.Contains('\0', StringComparison.Ordinal))
                throw new Exception("A key ends at a zero character, so it can't have one");
            added = new((ulong)end, BitWidth.Width8, Type.Key);
            Encoding.UTF8.GetBytes(key, Extend(Encoding.UTF8.GetByteCount(key)));
            Extend(1);
            if (HasOption(Options.ShareKeys))
                keys.Add(key, added);
        }
        Push(added);
    }

    public bool HasOption(Options option) => (options & option) == option;

    public void FinishBuffer()
    {
        if (finished)
            throw new Exception("FlexBuffer is already finished");
        if (stack.Count != 1)
            throw new Exception("Stack needs to be exactly 1");
        var root = stack[0];
        var width = root.ElementWidth(end, 0).ByteWidth();
        Align(width);
        Write(root, width);
        Write(root.PackedType, 1);
        Write((ulong)width, 1);
        finished = true;
    }

    public byte[] Finish()
    {
        if (!finished)
            FinishBuffer();
        return bytes.AsSpan(0, end).ToArray();
    }

    private Type Push(StackValue value)
    {
        stack.Add(value);
        return value.ValueType;
    }

    private Type AddIndirect(StackValue value, Type type)
    {
        var width = value.Width.ByteWidth();
        Align(width);
        var position = end;
        Write(value, width);
        return Push(new((ulong)position, value.Width, type));
    }

    /// <summary>Writes the length of data that comes right behind it.</summary>
    private StackValue Begin(Type type, int length)
    {
        var width = BitWidthUtil.Width((ulong)length);
        Align(width.ByteWidth());
        Write((ulong)length, width.ByteWidth());
        return new((ulong)end, width, type);
    }

    private void Write(StackValue value, int width)
    {
        if (value.IsOffset)
            WriteOffset(value, width);
        else if (value.ValueType == Type.Float && width == sizeof(float))
            BinaryPrimitives.WriteSingleLittleEndian(Extend(width), (float)value.AsDouble);
        else
            Write(value.AsULong, width);
    }

    private void WriteOffset(StackValue value, int width)
    {
        var distance = (ulong)end - value.AsULong;
        if (BitWidthUtil.Width(distance).ByteWidth() > width)
            throw new Exception("Unexpected size");
        Write(distance, width);
    }

    private void Write(ulong number, int width)
    {
        Span<byte> little = stackalloc byte[sizeof(ulong)];
        BinaryPrimitives.WriteUInt64LittleEndian(little, number);
        little[..width].CopyTo(Extend(width));
    }

    private void Align(int width) => Extend(BitWidthUtil.PaddingSize(end, width));

    private Span<byte> Extend(int count)
    {
        var start = end;
        end = checked(end + count);
        if (end > bytes.Length)
            Array.Resize(ref bytes, (int)Math.Min(Math.Max(end, bytes.Length * 2L), Math.Max(end, Array.MaxLength)));
        return bytes.AsSpan(start, count);
    }
}

using System.Collections;

namespace MLib.FlexBuffers;

// Whole buffers in one call.
public sealed partial class FlexBuffer
{
    public static byte[] Null() => Build(3, buffer => buffer.AddNull());
    public static byte[] SingleValue(bool value) => Build(3, buffer => buffer.Add(value));
    public static byte[] SingleValue(long value) => Build(10, buffer => buffer.Add(value));
    public static byte[] SingleValue(ulong value) => Build(10, buffer => buffer.Add(value));
    public static byte[] SingleValue(double value) => Build(10, buffer => buffer.Add(value));
    public static byte[] SingleValue(string value) => Build(value.Length + 2, buffer => buffer.Add(value));
    public static byte[] SingleValue(byte[] value) => Build(value.Length + 10, buffer => buffer.Add(value));

    /// <summary>2, 3 or 4 numbers.</summary>
    public static byte[] SingleValue(params ReadOnlySpan<long> values)
    {
        var buffer = new FlexBuffer(36);
        buffer.AddFixedVector(values, buffer.Add);
        return buffer.Finish();
    }

    /// <inheritdoc cref="SingleValue(ReadOnlySpan{long})"/>
    public static byte[] SingleValue(params ReadOnlySpan<ulong> values)
    {
        var buffer = new FlexBuffer(36);
        buffer.AddFixedVector(values, buffer.Add);
        return buffer.Finish();
    }

    /// <inheritdoc cref="SingleValue(ReadOnlySpan{long})"/>
    public static byte[] SingleValue(params ReadOnlySpan<double> values)
    {
        var buffer = new FlexBuffer(36);
        buffer.AddFixedVector(values, buffer.Add);
        return buffer.Finish();
    }

    /// <summary>A dictionary becomes a map, any other sequence a vector.</summary>
    public static byte[] From(IEnumerable sequence, Options options = ShareAll)
    {
        var buffer = new FlexBuffer(options: options);
        buffer.AddDynamic(sequence);
        return buffer.Finish();
    }

    private static byte[] Build(int size, Action<FlexBuffer> add)
    {
        var buffer = new FlexBuffer(size);
        add(buffer);
        return buffer.Finish();
    }
}

namespace MLib;

/// <summary>The plain bytes of a message that has only its head encrypted.</summary>
public class DeScutDesStream : KXInputStream
{
    private readonly Stream input;
    private BufferFromPool head;

    /// <summary>Takes the input over, if it can be read.</summary>
    public DeScutDesStream(TDES tdes, Stream input)
    {
        head = tdes.DecryptHead(nameof(DeScutDesStream), input);
        this.input = input;
    }

    protected override int ReadInner(Span<byte> buffer)
    {
        var count = head.TakeFront(buffer);
        if (count == buffer.Length)
            return count;
        head.Return();
        return count + input.Read(buffer[count..]);
    }

    protected override void DisposeInner()
    {
        head.Return();
        input.Dispose();
    }
}

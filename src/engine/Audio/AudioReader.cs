namespace Engine;

/// <summary>Goes through the samples of a clip, again and again when it loops. Only one thread may read.</summary>
public sealed class AudioReader : IDisposable
{
    private readonly ISamples samples;
    private readonly int length;
    private int at;
    private bool isPlaced;
    private volatile bool loops;

    internal AudioReader(ISamples samples, int length, int from) => (this.samples, this.length, at, isPlaced) = (samples, length, from, from == 0);

    public int Channels => samples.Channels;
    public int Rate => samples.Rate;

    /// <summary>May be changed while another thread reads.</summary>
    public bool Loops { get => loops; set => loops = value; }

    /// <summary>Fills <paramref name="to"/> with samples from -1 to 1; fewer only when the clip is at its end.</summary>
    public int Read(Span<float> to)
    {
        // Whoever starts a sound neither waits for the way to its middle nor fails when that is damaged.
        if (!isPlaced)
            samples.Seek(at);
        isPlaced = true;
        var filled = 0;
        while (filled < to.Length)
        {
            // A decoder may have a little more to give than belongs to the sound.
            var room = Math.Min(to.Length - filled, (length - at) * Channels);
            var count = room > 0 ? samples.Read(to.Slice(filled, room)) : 0;
            filled += count;
            at += count / Channels;
            if (count > 0)
                continue;
            if (!loops || at == 0)
                break;
            samples.Seek(0);
            at = 0;
        }
        return filled;
    }

    public void Dispose() => samples.Dispose();
}

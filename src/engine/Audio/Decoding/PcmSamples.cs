/*
 * Serves 16-bit samples from an array as floats, and fills such an array from a decoder. Readers
 * made by Another share the array but keep their own place in it, so one clip can sound several
 * times at once.
 */
namespace Engine;

/// <summary>Samples that lie in memory, shared by everybody who reads them.</summary>
internal sealed class PcmSamples(short[] samples, int channels, int rate) : ISamples
{
    private int next;

    public int Channels => channels;
    public int Rate => rate;
    public int Length => samples.Length / channels;

    public void Seek(int frame) => next = frame * channels;

    public int Read(Span<float> to)
    {
        var count = Math.Min(to.Length, samples.Length - next);
        for (var i = 0; i < count; i++)
            to[i] = samples[next + i] / 32768f;
        next += count;
        return count;
    }

    public PcmSamples Another() => new(samples, channels, rate);

    /// <summary>Decodes the whole of another source, and closes it.</summary>
    public static PcmSamples From(ISamples source)
    {
        using (source)
        {
            var samples = new short[source.Length * source.Channels];
            Span<float> part = new float[4096 * source.Channels];
            // The length that the source reports is the limit; if it gives out sooner, the rest of
            // the array stays silent.
            for (int at = 0, count; at < samples.Length && (count = source.Read(part)) > 0; at += count)
            {
                count = Math.Min(count, samples.Length - at);
                // A full 1 would become 32768, one more than a short holds, hence the clamp.
                for (var i = 0; i < count; i++)
                    samples[at + i] = (short)MathF.Round(Math.Clamp(part[i] * 32768, short.MinValue, short.MaxValue));
            }
            return new(samples, source.Channels, source.Rate);
        }
    }

    public void Dispose() { }
}

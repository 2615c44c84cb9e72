using NLayer;
using NVorbis;

namespace Engine;

/// <summary>The samples of a sound file one after the other. A frame is one sample for each channel.</summary>
internal interface ISamples : IDisposable
{
    int Channels { get; }
    int Rate { get; }

    /// <summary>In frames.</summary>
    int Length { get; }

    void Seek(int frame);

    /// <summary>Fills up to <paramref name="to"/>, -1 to 1, and says how many samples it gave; 0 at the end.</summary>
    int Read(Span<float> to);
}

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
            for (int at = 0, count; at < samples.Length && (count = source.Read(part)) > 0; at += count)
            {
                count = Math.Min(count, samples.Length - at);
                for (var i = 0; i < count; i++)
                    samples[at + i] = (short)MathF.Round(Math.Clamp(part[i] * 32768, short.MinValue, short.MaxValue));
            }
            return new(samples, source.Channels, source.Rate);
        }
    }

    public void Dispose() { }
}

internal sealed class VorbisSamples(byte[] file) : ISamples
{
    private readonly VorbisReader reader = new(new SoundStream(file));

    public int Channels => reader.Channels;
    public int Rate => reader.SampleRate;
    public int Length => checked((int)reader.TotalSamples);

    public void Seek(int frame) => reader.SeekTo(frame);
    public int Read(Span<float> to) => reader.ReadSamples(to);
    public void Dispose() => reader.Dispose();
}

internal sealed class Mp3Samples(byte[] file) : ISamples
{
    private readonly MpegFile reader = new(new SoundStream(file));

    public int Channels => reader.Channels;
    public int Rate => reader.SampleRate;
    public int Length => checked((int)(reader.Length / sizeof(float) / Channels));

    public void Seek(int frame) => reader.Position = (long)frame * Channels * sizeof(float);
    public int Read(Span<float> to) => reader.ReadSamples(to);
    public void Dispose() => reader.Dispose();
}

/// <summary>Damaged sounds have their readers ask again and again for what comes behind the end of the file.</summary>
internal sealed class SoundStream(byte[] file) : MemoryStream(file)
{
    private const int Patience = 1000;

    private int asked;

    public override int Read(byte[] buffer, int offset, int count)
    {
        var read = base.Read(buffer, offset, count);
        asked = read > 0 ? 0 : asked + 1;
        return asked < Patience ? read : throw new EndOfStreamException("it breaks off");
    }
}

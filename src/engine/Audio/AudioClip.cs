namespace Engine;

/// <summary>
/// A sound or a piece of music. Short ones lie ready in memory; long ones stay as small as their file and are decoded
/// while they play.
/// </summary>
public sealed class AudioClip : Asset
{
    private const int LongestInMemory = 10, MostChannels = 8, HighestRate = 384_000;

    private readonly Func<ISamples> open;

    /// <summary>Samples of 16 bits, those of the channels taking turns.</summary>
    public AudioClip(short[] samples, int channels, int rate) : this(new PcmSamples(samples, channels, rate)) { }

    private AudioClip(PcmSamples samples) : this(samples, samples.Another) { }

    private AudioClip(ISamples samples, Func<ISamples> open)
    {
        Check(samples);
        (Channels, Rate, Frames) = (samples.Channels, samples.Rate, samples.Length);
        this.open = open;
    }

    public int Channels { get; }

    /// <summary>Samples a second, for each channel.</summary>
    public int Rate { get; }

    /// <summary>Samples of one channel.</summary>
    public int Frames { get; }

    /// <summary>In seconds.</summary>
    public float Length => Frames / (float)Rate;

    /// <summary>The sound in a wav, ogg or mp3 file. Any thread may do this.</summary>
    public static AudioClip Decode(byte[] file)
    {
        try
        {
            if (file.AsSpan().StartsWith("RIFF"u8))
                return new(WavFile.Read(file));
            Func<ISamples> open = file.AsSpan().StartsWith("OggS"u8) ? () => new VorbisSamples(file) : () => new Mp3Samples(file);
            var samples = open();
            Check(samples);
            if (samples.Length > LongestInMemory * samples.Rate)
            {
                using (samples)
                    return new(samples, open);
            }
            return new(PcmSamples.From(samples));
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            throw new InvalidDataException($"This is no readable wav, ogg or mp3 file: {e.Message}", e);
        }
    }

    /// <summary>Who reads it makes room for a part of a second, or for a short sound as a whole.</summary>
    private static void Check(ISamples samples)
    {
        if (samples is not { Channels: > 0 and <= MostChannels, Rate: > 0 and <= HighestRate })
            throw new InvalidDataException($"{samples.Channels} channels at a rate of {samples.Rate}");
    }

    /// <summary>Begins to read the samples, at a time in seconds.</summary>
    public AudioReader Read(float from = 0) => new(open(), Frames, (int)Math.Min(Frames, Math.Round(Math.Max(0, from) * (double)Rate)));
}

/*
 * Decodes an mp3 file held in memory as it is read, through NLayer over a SoundStream.
 */
using NLayer;

namespace Engine;

internal sealed class Mp3Samples(byte[] file) : ISamples
{
    private readonly MpegFile reader = new(new SoundStream(file));

    public int Channels => reader.Channels;
    public int Rate => reader.SampleRate;
    /// <summary>
    /// NLayer counts bytes of decoded floats: 80000 of them in stereo are 10000 frames.
    /// </summary>
    public int Length => checked((int)(reader.Length / sizeof(float) / Channels));

    public void Seek(int frame) => reader.Position = (long)frame * Channels * sizeof(float);
    public int Read(Span<float> to) => reader.ReadSamples(to);
    public void Dispose() => reader.Dispose();
}

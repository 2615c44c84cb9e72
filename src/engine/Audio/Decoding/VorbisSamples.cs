/*
 * Decodes an ogg file held in memory as it is read, through NVorbis over a SoundStream.
 */
using NVorbis;

namespace Engine;

internal sealed class VorbisSamples(byte[] file) : ISamples
{
    private readonly VorbisReader reader = new(new SoundStream(file));

    public int Channels => reader.Channels;
    public int Rate => reader.SampleRate;
    /// <summary>
    /// Already in frames, so unlike mp3 it isn't divided by the channels.
    /// </summary>
    public int Length => checked((int)reader.TotalSamples);

    public void Seek(int frame) => reader.SeekTo(frame);
    public int Read(Span<float> to) => reader.ReadSamples(to);
    public void Dispose() => reader.Dispose();
}

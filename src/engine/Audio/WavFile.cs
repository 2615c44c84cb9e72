/*
 * Walks the chunks of a wav file, keeps what the fmt chunk says, and converts the data chunk that
 * follows it to 16-bit samples for a PcmSamples. AudioClip.Decode calls it for files that begin
 * with RIFF, and wraps what it throws.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine;

internal static class WavFile
{
    /// <summary>Whole numbers of 8 to 32 bits, or floats of 32.</summary>
    public static PcmSamples Read(ReadOnlySpan<byte> file)
    {
        int channels = 0, rate = 0, bits = 0;
        var isFloat = false;
        // The first chunk comes after RIFF, a size and WAVE, 12 bytes in all; each has a name and
        // a size of 4 bytes.
        for (var at = 12; at + 8 <= file.Length;)
        {
            var name = file.Slice(at, 4);
            var size = BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]);
            // Programs that write while they record leave the size open.
            var chunk = file.Slice(at + 8, (int)Math.Min(size, file.Length - at - 8));
            if (name.SequenceEqual("fmt "u8))
            {
                var format = BinaryPrimitives.ReadUInt16LittleEndian(chunk);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(chunk[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(chunk[14..]);
                // The extensible format keeps the real one in the first two bytes of its
                // subformat, at 24.
                if (format == 0xFFFE)
                    format = BinaryPrimitives.ReadUInt16LittleEndian(chunk[24..]);
                isFloat = format == 3;
                if (format is not (1 or 3) || channels == 0 || rate <= 0 || bits is not (8 or 16 or 24 or 32) || isFloat && bits != 32)
                    throw new InvalidDataException($"a wav file of format {format} with {bits} bits can't be read");
            }
            else if (name.SequenceEqual("data"u8))
            {
                // Without a format before it the data can't be understood, so this ends in the
                // exception below.
                if (channels == 0)
                    break;
                return new(Convert(chunk, channels, bits, isFloat), channels, rate);
            }
            // Chunks begin at even places: one of 5 bytes takes 8 + 5 + 1 = 14.
            at += 8 + chunk.Length + (chunk.Length & 1);
        }
        throw new InvalidDataException("the wav file holds no sound");
    }

    private static short[] Convert(ReadOnlySpan<byte> data, int channels, int bits, bool isFloat)
    {
        var bytes = bits / 8;
        // Drops an incomplete last frame: 11 bytes of 16-bit stereo give 11 / 4 * 2 = 4 samples.
        var samples = new short[data.Length / (bytes * channels) * channels];
        for (var i = 0; i < samples.Length; i++)
        {
            // The two highest bytes of a whole number are all that 16 bits need.
            var sample = data.Slice(i * bytes, bytes);
            // Samples of 8 bits are unsigned with silence at 128: 0 becomes -32768, 255 becomes
            // 32512.
            samples[i] = isFloat ? (short)(Math.Clamp(MemoryMarshal.Read<float>(sample), -1, 1) * short.MaxValue)
                : bits == 8 ? (short)((sample[0] - 128) << 8)
                : BinaryPrimitives.ReadInt16LittleEndian(sample[^2..]);
        }
        return samples;
    }
}

using System.Text;

namespace Engine;

/// <summary>A file that is taken as it is, as text or as bytes.</summary>
public sealed class TextAsset(byte[] bytes) : Asset
{
    public byte[] Bytes { get; } = bytes;

    /// <summary>UTF-8, without the mark that some editors put in front.</summary>
    public string Text => field ??= Encoding.UTF8.GetString(Bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Bytes.AsSpan(3) : Bytes);
}

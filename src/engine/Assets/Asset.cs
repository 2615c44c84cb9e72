using System.Text;

namespace Engine;

/// <summary>Something made by authors and shared by everybody who uses it: a picture, a sound, a data record.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>"Assets/BuildSource/Icons/gear.png"; empty for one made by code.</summary>
    [NotAuthored]
    public string Key { get; set; } = "";

    /// <summary>Nobody may use it from now on. Its memory is free once nobody refers to it either.</summary>
    public void Destroy() => Destroyed = true;
}

/// <summary>A file that is taken as it is, as text or as bytes.</summary>
public sealed class TextAsset(byte[] bytes) : Asset
{
    public byte[] Bytes { get; } = bytes;

    /// <summary>UTF-8, without the mark that some editors put in front.</summary>
    public string Text => field ??= Encoding.UTF8.GetString(Bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Bytes.AsSpan(3) : Bytes);
}

namespace KXFrameWork.Common;

/// <summary>A device that a developer's tool knows.</summary>
public sealed class DeivceInfo
{
    /// <summary>One that ends in "被动" has its lines fetched; others send them.</summary>
    public string? NickName { get; set; }

    /// <summary>Where the game on it serves developers.</summary>
    public string? Ip { get; set; }

    public uint Port { get; set; }

    /// <summary>Where this tool is, as the device sees it.</summary>
    public string? ServerIp { get; set; }

    public uint ServerPort { get; set; }
    public bool Https { get; set; }

    internal bool Passive => NickName.EndsWithG("被动");

    public override string ToString() => Https ? $"https<>{NickName}:{Port}" : $"{NickName}:{Port}";
}

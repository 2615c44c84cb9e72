namespace QinglanValley;

/// <summary>How the video platform's event service works in this game.</summary>
public sealed record VeloraConfig(string AppId, string Channel)
{
    public int UriConfig { get; init; }

    /// <summary>Whether the service also counts what it sees by itself.</summary>
    public bool AutoTrackEnabled { get; init; } = true;

    public bool LogEnable { get; init; }

    /// <summary>Whether the service may read the number of the device.</summary>
    public bool ImeiEnable { get; init; }

    public bool EnablePlay { get; init; } = true;
    public bool EncryptAndCompress { get; init; } = true;
}

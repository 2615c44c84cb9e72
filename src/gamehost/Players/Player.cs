namespace GameHost.Players;

/// <summary>The data of one player in memory, with the version that is in the file.</summary>
public sealed class Player(int uid, int version, SPojoDomain<GameData> domain)
{
    public int Uid { get; } = uid;
    public int Version { get; internal set; } = version;
    public GameData Data => domain.Root!;

    /// <summary>Letters of all differences since the last whole save.</summary>
    internal int Unsaved { get; set; }

    /// <summary>What changed since it was asked last; null when nothing did.</summary>
    internal string? TakeDifference() => domain.GenerateSubmitStr() is var text and not "{}" ? text : null;
}

namespace QinglanValley;

/// <summary>Something that a player said.</summary>
public readonly record struct ChatMsgInfo(int UID, string Name, string Head, string Msg)
{
    /// <summary>Takes no room, and keeps what follows from being a tag.</summary>
    private const string NoTag = "<\u2060";

    /// <summary>For a log of many speakers. Nobody colours or enlarges it with tags of his own.</summary>
    public string Line => $"{Name}:{Msg}".Replace("<", NoTag, StringComparison.Ordinal);
}

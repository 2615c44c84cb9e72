namespace GameHost.Content;

/// <summary>What the host keeps when a story map gets this far.</summary>
public sealed class StoryEffect
{
    public string id { get; set; } = "";
    public bool once { get; set; }

    /// <summary>Parameters by the level of the story that has them.</summary>
    public Dictionary<string, Dictionary<string, string>> set { get; set; } = [];

    /// <summary>What the player carries in this chapter from now on, with its level; 0 takes it away again.</summary>
    public Dictionary<string, int> cards { get; set; } = [];

    /// <summary>"kind,key,count", one a line.</summary>
    public string bonus { get; set; } = "";
}

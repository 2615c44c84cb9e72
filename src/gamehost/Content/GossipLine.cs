namespace GameHost.Content;

/// <summary>Something that people in the valley say.</summary>
public sealed class GossipLine
{
    public string name { get; set; } = "";
    public string text { get; set; } = "";

    /// <summary>What is said next, and never without this.</summary>
    public GossipLine? answer { get; set; }

    /// <summary>Only players who have come this far hear it.</summary>
    public int area { get; set; }
}

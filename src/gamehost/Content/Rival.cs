namespace GameHost.Content;

/// <summary>An opponent who is always there.</summary>
public sealed class Rival
{
    public string name { get; set; } = "";
    public int level { get; set; }
    public string head { get; set; } = "";
    public List<string> heroes { get; set; } = [];
    public List<string> skills { get; set; } = [];
    public int cardLevel { get; set; }
}

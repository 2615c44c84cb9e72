namespace GameHost.Content;

/// <summary>A letter that comes by itself.</summary>
public sealed class Letter
{
    public string when { get; set; } = "";
    public string Title { get; set; } = "";
    public string Content { get; set; } = "";
    public string Bonus { get; set; } = "";
}

namespace Engine;

public sealed class ClipEvent
{
    public float Time { get; set; }
    public string Name { get; set; } = "";
}

namespace Engine;

public sealed class SignalReaction
{
    public string Signal { get; set; } = "";
    public Action? Happened { get; set; }
}

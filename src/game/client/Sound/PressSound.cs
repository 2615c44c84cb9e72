namespace QinglanValley;

/// <summary>Gives a button a sound of its own.</summary>
public sealed class PressSound : Component
{
    /// <summary>Below the audio folder, "ui/selection_important.ogg"; empty for silence.</summary>
    [Authored(Main = true)]
    public string File { get; set; } = "";
}

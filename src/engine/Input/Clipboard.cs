namespace Engine;

/// <summary>What was copied, to be pasted: here within the game, with a window the whole system's.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}

namespace ZiruZudidu;

/// <summary>A picture to press, or a place in one.</summary>
public sealed class ImageSelectItem
{
    // On the screen, 1920 x 1080, from its lower left corner.

    public int X;
    public int Y;

    public string Content = "";

    /// <summary>Otherwise nothing is seen of it.</summary>
    public bool IsShowContent;
}

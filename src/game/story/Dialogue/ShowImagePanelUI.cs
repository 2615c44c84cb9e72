namespace Scripts.GameMap;

/// <summary>One picture of a story over the scene.</summary>
public sealed class ShowImagePanelUI : UIWindow
{
    public Image Image = null!;

    /// <summary>The picture fades, not the window.</summary>
    public override bool HasOwnMotion => true;

    /// <param name="position">From the middle of the screen.</param>
    public void ShowImage(Sprite image, Vector2Int position, float duration)
    {
        Image.Sprite = image;
        Image.SetNativeSize();
        Image.Rect.LocalPosition = new(position.x, position.y, 0);
        Image.Color = Image.Color.WithAlpha(0);
        _ = Image.FadeTo(1, duration);
    }

    /// <summary>Fades the picture out, then closes the window.</summary>
    public void HideImage(float duration) => _ = Image.FadeTo(0, duration).Then(Close);
}

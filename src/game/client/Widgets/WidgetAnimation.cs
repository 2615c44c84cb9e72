namespace QinglanValley;

/// <summary>Shows the pictures of an animation in their own size, with their pivots in one place.</summary>
public sealed class WidgetAnimation : Component
{
    /// <summary>What the animation shows now.</summary>
    public Sprite? Sprite { get; set; }

    public float xoffset, yoffset;

    /// <summary>Turns what this lies in towards the side that <see cref="flipX"/> says.</summary>
    public bool enableFlipX;

    public bool flipX;

    public void Refresh() => SetSprite(Sprite);

    public void SetSprite(Sprite? sprite)
    {
        if (Get<Image>() is not { } image)
            return;
        image.Enabled = sprite is not null;
        if (sprite is null)
            return;
        image.Sprite = sprite;
        Rect.Size = sprite.Size;
        Rect.LocalPosition = new(sprite.Size.x * (0.5f - sprite.Pivot.x) + xoffset, sprite.Size.y * (0.5f - sprite.Pivot.y) + yoffset, 0);
        if (enableFlipX && Transform.Parent is { } parent)
            parent.LocalEuler = new(0, flipX ? 180 : 0, 0);
    }

    public void SetColor(float r, float g, float b, float a)
    {
        if (Get<Image>() is { } image)
            image.Color = new(r, g, b, a);
    }

    public Color getColor() => Get<Image>()?.Color ?? Color.White;
}

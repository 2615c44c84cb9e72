namespace Engine;

/// <summary>How a sky looks, as a file of its own (.mat), so that one place has several: by day, in the evening.</summary>
public sealed class SkyMaterial : Asset
{
    [Authored(Main = true)]
    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;
}

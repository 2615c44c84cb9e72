namespace Engine;

public enum ImageKind
{
    /// <summary>Over the whole rectangle. A sprite with borders keeps its corners.</summary>
    Stretched,
    /// <summary>Repeated in its own size.</summary>
    Tiled,
    /// <summary>As much of it as <see cref="Image.Amount"/> says.</summary>
    Filled,
    /// <summary>Only what lies in the ellipse within the rectangle: heads in rings.</summary>
    Round,
}

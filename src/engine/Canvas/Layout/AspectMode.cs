namespace Engine;

public enum AspectMode
{
    HeightFollowsWidth,
    WidthFollowsHeight,
    /// <summary>As large as fits into the parent.</summary>
    FitInParent,
    /// <summary>As small as still covers the parent: backgrounds.</summary>
    CoverParent,
}

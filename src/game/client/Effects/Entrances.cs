namespace QinglanValley;

public static class Entrances
{
    private const float Seconds = 0.5f;

    /// <summary>Shows a part of a window that was hidden: it moves to its place while it fades in.</summary>
    /// <param name="way">Where it comes from, seen from its place.</param>
    public static void ComeInFrom(this SceneObject part, Vector2 way, Ease ease = Ease.OutBack)
    {
        if (part.Active)
            return;
        part.Active = true;
        var rect = part.Rect;
        var place = rect.AnchoredPosition;
        rect.AnchoredPosition += way;
        _ = rect.AnchoredMoveTo(place, Seconds).With(ease);
        var group = part.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _ = group.FadeTo(1, Seconds);
    }
}

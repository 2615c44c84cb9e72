namespace QinglanValley;

internal static class ScrollViewSight
{
    /// <summary>The names of those children of a list that can be seen at the moment, at least at an edge.</summary>
    public static IEnumerable<string> InSight(this ScrollView view, Transform list)
    {
        var window = view.Window.WorldRect;
        return list.Children.Where(child => child.Owner.Active && ((RectTransform)child).WorldRect.Touches(window)).Select(child => child.Owner.Name);
    }
}

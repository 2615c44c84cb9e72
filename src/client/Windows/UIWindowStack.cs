namespace QinglanValley;

/// <summary>Windows over each other, the last one on top.</summary>
internal sealed class UIWindowStack(int baseOrder)
{
    /// <summary>A window and the canvases in it take the orders up to the next window's.</summary>
    private const int OrdersOfWindow = 50;

    private readonly List<UIWindow> windows = [];

    public bool Has(UIWindow window) => windows.Contains(window);

    public void Raise(UIWindow window)
    {
        windows.Remove(window);
        windows.Add(window);
        Arrange();
    }

    public void Remove(UIWindow window)
    {
        if (windows.Remove(window))
            Arrange();
    }

    /// <summary>Empties it, and gives what was in it from the top down.</summary>
    public IReadOnlyList<UIWindow> Clear()
    {
        UIWindow[] all = [.. Enumerable.Reverse(windows)];
        windows.Clear();
        return all;
    }

    public void ShowAll(bool visible)
    {
        foreach (var window in windows.ToArray())
            window.Show(visible);
    }

    /// <summary>Gives each its order, and shows those that no full-screen window covers.</summary>
    private void Arrange()
    {
        for (var i = 0; i < windows.Count; i++)
            windows[i].SortingOrder = baseOrder + i * OrdersOfWindow;
        var isCovered = false;
        foreach (var window in Enumerable.Reverse(windows).ToArray())
        {
            window.Show(!isCovered);
            isCovered |= window.IsFullScreen;
        }
    }
}

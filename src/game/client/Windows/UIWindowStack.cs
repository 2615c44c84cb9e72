namespace QinglanValley;

/// <summary>Windows over each other, the last one on top.</summary>
public sealed class UIWindowStack
{
    private readonly List<UIWindow> windows = [];
    private bool isHidden;

    /// <summary>Tells whether a window that was shown or hidden has changed the stack by that.</summary>
    private int changes;

    internal UIWindowStack(WindowStackIndex index) => StackIndex = index;

    public WindowStackIndex StackIndex { get; }

    /// <summary>Where the orders of its windows begin.</summary>
    public int BaseOrder => 1000 * ((int)StackIndex + 1);

    /// <summary>From the bottom up.</summary>
    public IReadOnlyList<UIWindow> WindowsList => windows;

    public int FindIndex(uint windowId) => windows.FindIndex(window => window.WindowId == windowId);

    internal void Raise(UIWindow window)
    {
        isHidden = false;
        windows.Remove(window);
        windows.Insert(windows.FindLastIndex(other => other.RaisedAt < window.RaisedAt) + 1, window);
        Arrange();
    }

    internal bool Remove(UIWindow window) => windows.Remove(window);

    /// <summary>What the closed window covered returns, unless all of them were hidden.</summary>
    internal void ArrangeAfterClosing()
    {
        if (!isHidden)
            Arrange();
    }

    internal void ShowAll(bool visible)
    {
        isHidden = !visible;
        changes++;
        foreach (var window in windows.ToArray())
            window.Show(visible);
    }

    private void Arrange()
    {
        ResortStackUI();
        ShowTopUI();
    }

    private void ResortStackUI()
    {
        for (var i = 0; i < windows.Count; i++)
            windows[i].SortingOrder = BaseOrder + (windows[i].IsFixedSortingOrder ? windows[i].FixedAdditionalOrder : i * UIWindow.MaxCanvasSortingOrder);
    }

    /// <summary>Shows those that no full-screen window covers.</summary>
    private void ShowTopUI()
    {
        var mine = ++changes;
        var isCovered = false;
        foreach (var window in Enumerable.Reverse(windows).ToArray())
        {
            window.Show(!isCovered);
            // It opened or closed one, and all of them lie as they should already.
            if (changes != mine)
                return;
            isCovered |= window.IsFullScreen;
        }
    }
}

public enum WindowStackIndex
{
    StackNormal,
    /// <summary>Takes the ordinary windows while a battle lasts.</summary>
    StackBattle,
    StackTop,
    StackMax,
}

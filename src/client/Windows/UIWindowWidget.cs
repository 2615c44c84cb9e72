namespace QinglanValley;

/// <summary>A part of a window with a life of its own: the bars at its top, a tab's page, a row in a list.</summary>
public abstract class UIWindowWidget : UIWindowBase
{
    public sealed override UIWindowBaseType BaseType => UIWindowBaseType.Widget;

    /// <summary>The window that it is in.</summary>
    public UIWindow? OwnerWindow
    {
        get
        {
            var above = Parent;
            while (above is UIWindowWidget)
                above = above.Parent;
            return above as UIWindow;
        }
    }

    /// <summary>Puts its canvases just over the one that holds it, below the next window.</summary>
    internal void RestChildCanvas()
    {
        if (Transform.Parent?.Owner.GetAbove<Canvas>() is not { } below)
            return;
        foreach (var canvas in Owner.AllBelow<Canvas>(includeInactive: true))
            canvas.Order = below.Order + canvas.Order % UIWindow.MaxCanvasSortingOrder;
        if (Get<Canvas>() is { } own)
            own.OwnOrder = true;
    }
}

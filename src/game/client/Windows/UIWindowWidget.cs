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

    // For code outside the window or widget that gets a new one. Null where there is no such template.

    /// <summary>A copy of the template that has this key, in the middle of its parent and at full size.</summary>
    public static T? CreateByPath<T>(string key, UIWindowBase parent, Transform? parentTransform = null, bool visible = true) where T : UIWindowWidget, new()
    {
        if (parent.CreateWidgetByResPath<T>(key, parentTransform, visible) is not { } made)
            return null;
        (made.Transform.LocalScale, made.Transform.LocalPosition) = (Vector3.One, Vector3.Zero);
        return made;
    }

    /// <inheritdoc cref="UIWindowBase.CreateWidgetByTemplate"/>
    public static T? CreateByTemplate<T>(UIWindowBase parent, SceneObject template, Transform? parentTransform = null, bool visible = true) where T : UIWindowWidget, new() =>
        parent.CreateWidgetByTemplate<T>(template, parentTransform, visible);

    /// <summary>A copy of the template that is called like its class.</summary>
    public static T? CreateByType<T>(UIWindowBase parent, Transform? parentTransform = null) where T : UIWindowWidget, new() =>
        CreateByPath<T>(UIManager.TemplateOf(typeof(T).Name), parent, parentTransform);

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

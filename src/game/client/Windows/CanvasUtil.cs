namespace QinglanValley;

/// <summary>Places rectangles by the sides of their parent.</summary>
public static class CanvasUtil
{
    /// <summary>Fills the parent.</summary>
    public static void SetMax(this RectTransform? rect)
    {
        if (rect is null)
            return;
        Straighten(rect);
        rect.Stretch();
    }

    public static void LeftBottom(this RectTransform rect, float left, float bottom) => Set(rect, Side.Left, left, Side.Bottom, bottom);
    public static void LeftTop(this RectTransform rect, float left, float top) => Set(rect, Side.Left, left, Side.Top, top);
    public static void RightBottom(this RectTransform rect, float right, float bottom) => Set(rect, Side.Right, right, Side.Bottom, bottom);
    public static void RightTop(this RectTransform rect, float right, float top) => Set(rect, Side.Right, right, Side.Top, top);

    public static void SetCenter(this RectTransform rect, float x, float y)
    {
        Straighten(rect);
        rect.LocalPosition = new(x, y, 0);
    }

    private static void Straighten(RectTransform rect) =>
        (rect.LocalPosition, rect.LocalRotation, rect.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);

    private static void Set(RectTransform rect, Side across, float x, Side up, float y)
    {
        var size = rect.Size;
        rect.SetInset(across, x, size.x);
        rect.SetInset(up, y, size.y);
    }
}

/// <summary>The screen that all windows are drawn for.</summary>
public static class TemConfig
{
    public const int DesignWidth = 1920, DesignHeight = 1080;
}

public static class UIExtension
{
    /// <summary>A click does this and nothing else.</summary>
    public static void BindButton(this Button button, Action? callback) => button.Clicked = callback;

    /// <summary>Adds a listener for every change: bind it once.</summary>
    public static void BindToggle(this Toggle toggle, Action<bool> callback) => toggle.Changed += callback;

    /// <summary>For a list or text that shows something else from now on. Others keep their place.</summary>
    public static void BeginAtTop(this Transform list) => list.Owner.GetAbove<ScrollView>()?.VerticalPosition = 1;

    /// <inheritdoc cref="LongList.Fill"/>
    public static void Fill<T>(this Transform list, IEnumerable<T> items, Func<T, Component> make) => list.Owner.GetOrAdd<LongList>().Fill(items, make);

    /// <summary>Empties a list or a place.</summary>
    public static void ClearChildren(this Transform root) => K7.Middleware.KXEngineTools.DestroyChildren(root);
}

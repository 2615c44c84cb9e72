namespace QinglanValley;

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

/*
 * Fades a window in while its panel moves into place, and fades it out before its object is
 * destroyed.
 */
namespace QinglanValley;

/// <summary>How windows come and go.</summary>
internal static class WindowMotion
{
    private const float OpenSeconds = 0.22f, CloseSeconds = 0.14f, Rise = 24;

    public static void Open(UIWindow window)
    {
        if (window.HasOwnMotion)
            return;
        AudioManager.Instance?.PlayBeside(window.OpenSound);
        var group = window.Owner.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _ = group.FadeTo(1, OpenSeconds).Unscaled();
        if (window.Panel is not { } panel)
            return;
        // Read before the shift, so the move ends where the panel stood: from y - 24 back to y.
        var place = panel.AnchoredPosition;
        panel.AnchoredPosition = place - new Vector2(0, Rise);
        _ = panel.AnchoredMoveTo(place, OpenSeconds).Unscaled();
    }

    /// <summary>Destroys it, once it has faded away if it is seen.</summary>
    public static void Close(UIWindow window) => FadeAway(window).Forget();

    private static async Task FadeAway(UIWindow window)
    {
        // Without a fade nothing is awaited, so the object is destroyed before Close returns.
        if (!window.HasOwnMotion && window.Visible && window.Owner.ActiveInHierarchy)
        {
            AudioManager.Instance?.PlayBeside("ui/close.ogg");
            // The window still stands for 0.14 seconds, so it must stop taking input first.
            var group = window.Owner.GetOrAdd<CanvasGroup>();
            (group.Interactable, group.BlocksPointer) = (false, false);
            await group.FadeTo(0, CloseSeconds).With(Ease.In).Unscaled();
        }
        window.Owner.Destroy();
    }
}

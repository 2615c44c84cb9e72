/*
 * Fits the camera's viewport to targetAspectRatio, in fractions of the screen. It is computed
 * again only when the screen's size changes, so a new ratio alone waits for the next resize.
 */
namespace Scripts.GameMap;

/// <summary>A camera whose picture keeps its shape, with bars beside it on other screens.</summary>
public sealed class AspectRatioLimiter : Component
{
    private Vector2 _previousScreen;

    public float targetAspectRatio = 16 / 9f;

    protected override void OnStart() => OnUpdate();

    protected override void OnUpdate()
    {
        var screen = new Vector2(World.Screen.Width, World.Screen.Height);
        if (screen == _previousScreen)
            return;
        _previousScreen = screen;
        Get<Camera>()?.Viewport = ViewportOn(screen, targetAspectRatio);
    }

    internal static Rect ViewportOn(Vector2 screen, float ratio)
    {
        var (width, height) = (screen.x, screen.y);
        // Too narrow a screen gets bars above and below: 1000 x 1000 at 16:9 gives bars = 0.4375
        // and a viewport of (0, 0.21875, 1, 0.5625).
        if (ratio > width / height)
        {
            var bars = (height - width / ratio) / height;
            return new(0, bars / 2, 1, 1 - bars);
        }
        var sides = (width - ratio * height) / width;
        return new(sides / 2, 0, 1 - sides, 1);
    }
}

namespace K7.BattleGUI;

/// <summary>
/// Keeps the ground where the backdrop of its camera shows it. On screens wider than the picture the camera enlarges the
/// picture to their width; this brings the field nearer by as much. On very wide ones that would hide the uppermost fighters, so
/// dim pictures fill their sides. Narrower ones show all of it in their upper part, with room for the cards below.
/// </summary>
public sealed class FieldLens : Component
{
    private const float ShakeSeconds = 0.2f, ShakePixels = 6;

    /// <summary>How much of the picture's height may be given for the width.</summary>
    private const float MostBreadth = 1.125f;

    private float shake;

    /// <summary>The field of view for which the backdrop was painted.</summary>
    public float Painted { get; set; } = 31.5f;

    /// <summary>A heavy blow: the whole picture trembles for a moment.</summary>
    public void Shake() => shake = ShakeSeconds;

    protected override void OnUpdate()
    {
        if (Get<Camera>() is not { Backdrop: { } backdrop } camera)
            return;
        shake = MathF.Max(0, shake - Time.Delta);
        var breadth = World.Screen.Width / (float)World.Screen.Height / (backdrop.Size.x / backdrop.Size.y);
        var shown = MathF.Min(breadth, MostBreadth);
        camera.Viewport = Trembling(shake / ShakeSeconds, shown / breadth, MathF.Min(1, breadth));
        var narrower = MathF.Min(1, 1 / shown);
        camera.FieldOfView = MathF.Atan(MathF.Tan(Painted * MathF.PI / 360) * narrower) * 360 / MathF.PI;
    }

    /// <summary>A little larger than the screen, so that no edge is seen.</summary>
    private static Rect Trembling(float strength, float width, float height)
    {
        var room = strength * ShakePixels / 1080;
        var (x, y) = MathF.SinCos(strength * 25);
        return new((1 - width) / 2 + room * (x - 1), 1 - height + room * (y - 1), width * (1 + 2 * room), height * (1 + 2 * room));
    }
}

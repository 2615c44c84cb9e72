namespace Scripts.GameMap;

/// <summary>Thin strokes over the whole rectangle, leaning to the left.</summary>
public sealed class Rain : Graphic
{
    private const float Lean = 0.16f, Width = 1.6f;

    public int Drops { get; set; } = 130;

    // In units of the canvas.

    public float Length { get; set; } = 40;
    public float Speed { get; set; } = 1500;

    public Rain() => BlocksPointer = false;

    protected override void Draw(Painter painter, Rect area, Color color)
    {
        uint above = painter.Tint(color.WithAlpha(0)), below = painter.Tint(color);
        var to = painter.Quads(Painter.White, Drops);
        var way = area.height + Length;
        for (var i = 0; i < Drops; i++, to = to[4..])
        {
            // Each drop has a place and a pace of its own, the same every time it falls.
            var pace = 0.75f + 0.5f * Share(i * 0.7548777f);
            var fallen = (float)((Share(i * 0.5698403f) * way + World.Time.Now * Speed * pace) % way);
            var x = area.x + Share(i * 0.6180340f) * (area.width + way * Lean) - fallen * Lean;
            var y = area.Top + Length - fallen;
            to[0] = Corner(x, y, above);
            to[1] = Corner(x + Width, y, above);
            to[2] = Corner(x + Width - Length * Lean, y - Length, below);
            to[3] = Corner(x - Length * Lean, y - Length, below);
        }

        Vertex Corner(float x, float y, uint tint) => new(System.Numerics.Vector3.Transform(new(x, y, 0), painter.Matrix), default, tint);
    }

    private static float Share(float value) => value - MathF.Floor(value);
}

/// <summary>Says how much snow lies: drawings read it as "Snow".</summary>
public sealed class SnowControl : Component
{
    public float Snow;

    protected override void OnUpdate() => World.System<Renderer>().Values["Snow"] = new(Snow, 0, 0, 0);
}

/// <summary>The sky turns slowly, a little with each frame.</summary>
public sealed class Sky_Rotation : Component
{
    private const float Degrees = 0.016f;

    protected override void OnUpdate() => Scenes.First<Sky>()?.Turn += Degrees;
}

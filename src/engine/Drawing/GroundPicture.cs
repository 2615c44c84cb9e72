using System.Numerics;

namespace Engine;

/// <summary>A picture that lies flat, its upper edge away from the viewer: floors, marks on cells, ranges.</summary>
public sealed class GroundPicture : Drawable, IColored
{
    /// <summary>Mist changes within a large floor, so that is drawn in pieces.</summary>
    private const float PieceSize = 6;
    private const int MostPieces = 40;

    public GroundPicture() => Material.Queue = 2000;

    /// <summary>Without one it is a plain coloured area.</summary>
    [Authored(Main = true)]
    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;
    public Blend Blend { get; set; }

    /// <summary>Along x and z, in units of its object.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>The length after which the picture begins again; 0 stretches it once over all. Its texture must repeat.</summary>
    public float TileSize { get; set; }

    /// <summary>
    /// The height of the ground that it keeps to, flat and turned toward the viewer, however its object leaps and turns:
    /// for shadows. Null lets it move along.
    /// </summary>
    public float? Ground { get; set; }

    protected internal override void Draw(Painter painter, Camera camera)
    {
        if (Color.a <= 0)
            return;
        painter.Blend = Blend;
        painter.Matrix = Ground is { } height ? OnGround(height, camera) : Transform.Matrix;
        var texture = Sprite?.Texture ?? Painter.White;
        var uv = TileSize > 0 ? new(0, 0, Size.x / TileSize, Size.y / TileSize) : Sprite?.Uv ?? new(0, 0, 1, 1);
        var isLarge = MathF.Max(Size.x, Size.y) > PieceSize;
        if (isLarge)
            painter.Shade = painter.Shade with { Veil = default };
        painter.Quad(texture, new(-Size.x / 2, 0, Size.y / 2), new(Size.x, 0, 0), new(0, 0, -Size.y), uv, Color);
        if (isLarge)
            DrawMist(painter, camera, texture, uv);
    }

    private Matrix4x4 OnGround(float height, Camera camera)
    {
        var (place, ahead) = (Transform.Position, camera.Transform.Forward);
        return Matrix4x4.CreateScale(Transform.WorldScale) * Matrix4x4.CreateRotationY(MathF.Atan2(ahead.x, ahead.z)) * Matrix4x4.CreateTranslation(place.x, height, place.z);
    }

    private void DrawMist(Painter painter, Camera camera, Texture texture, Rect uv)
    {
        var renderer = World.System<Renderer>();
        int columns = Math.Min(MostPieces, (int)(Size.x / PieceSize) + 1), rows = Math.Min(MostPieces, (int)(Size.y / PieceSize) + 1);
        if (renderer.MistAt(float.MaxValue).a <= 0)
            return;
        painter.Effect = Effect.Silhouette;
        var to = painter.Quads(texture, columns * rows);
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++, to = to[4..])
            {
                to[0] = Corner(column, row);
                to[1] = Corner(column + 1, row);
                to[2] = Corner(column + 1, row + 1);
                to[3] = Corner(column, row + 1);
            }
        }

        Vertex Corner(int column, int row)
        {
            float x = column / (float)columns, y = row / (float)rows;
            var place = Transform.ToWorld(new((x - 0.5f) * Size.x, 0, (0.5f - y) * Size.y));
            var mist = renderer.MistAt(camera.DepthOf(place));
            return new(place, new(uv.x + x * uv.width, uv.y + y * uv.height), painter.Tint(mist.WithAlpha(mist.a * Color.a)));
        }
    }
}

using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// Records a frame as plain lists: vertices, indices, calls, passes. It knows no graphics library; tests read the lists.
/// </summary>
/// <param name="room">The points that the first frame will have, more or less.</param>
public sealed class Painter(int room = 0)
{
    /// <summary>The triangles between four rows of four points.</summary>
    private static readonly uint[] nineSlice =
    [
        0, 1, 5, 0, 5, 4, 1, 2, 6, 1, 6, 5, 2, 3, 7, 2, 7, 6,
        4, 5, 9, 4, 9, 8, 5, 6, 10, 5, 10, 9, 6, 7, 11, 6, 11, 10,
        8, 9, 13, 8, 13, 12, 9, 10, 14, 9, 14, 13, 10, 11, 15, 10, 15, 14,
    ];

    private readonly List<Vertex> vertices = new(room);
    private readonly List<uint> indices = new(4 * room);
    private readonly List<DrawCall> calls = [];
    private readonly List<DrawPass> passes = [];
    private readonly List<Matrix4x4> cameras = [];
    private DrawState state = new(White, default, default, null, 0);
    private uint[] quads = [];

    /// <summary>One white pixel: draws plain colours.</summary>
    public static Texture White { get; } = new(1, 1, [255, 255, 255, 255]) { Name = "white" };

    public ReadOnlySpan<Vertex> Vertices => CollectionsMarshal.AsSpan(vertices);
    public ReadOnlySpan<uint> Indices => CollectionsMarshal.AsSpan(indices);
    public ReadOnlySpan<DrawCall> Calls => CollectionsMarshal.AsSpan(calls);
    public ReadOnlySpan<DrawPass> Passes => CollectionsMarshal.AsSpan(passes);
    public ReadOnlySpan<Matrix4x4> Cameras => CollectionsMarshal.AsSpan(cameras);

    /// <summary>The letters that this painter's texts are made of.</summary>
    public GlyphAtlas Glyphs { get; } = new();

    public Blend Blend { get => state.Blend; set => state = state with { Blend = value }; }
    public Effect Effect { get => state.Effect; set => state = state with { Effect = value }; }

    /// <summary>The area that is drawn to, in pixels of the pass from its top left; null is all of it.</summary>
    public Texture.Region? Clip { get => state.Clip; set => state = state with { Clip = value }; }

    /// <summary>Multiplies the opacity of all that follows.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>
    /// From the coordinates that are drawn with to those of the camera, usually a <see cref="Transform.Matrix"/>.
    /// <see cref="Triangles"/> and <see cref="Quads"/> leave it to the caller.
    /// </summary>
    public Matrix4x4 Matrix { get; set; } = Matrix4x4.Identity;

    /// <summary>What light and air do to the colours that follow.</summary>
    public Shade Shade { get; set; } = Shade.None;

    public void Begin()
    {
        vertices.Clear();
        indices.Clear();
        calls.Clear();
        passes.Clear();
        cameras.Clear();
        Glyphs.BeginFrame();
    }

    /// <summary>Starts a surface, with all settings as after <see cref="Reset"/>.</summary>
    public void BeginPass(Texture? target, int width, int height, Color clear)
    {
        passes.Add(new(target, width, height, clear, calls.Count));
        Reset();
    }

    /// <summary>Undoes all settings and looks through a camera in pixels of the surface, origin at the bottom left.</summary>
    public void Reset()
    {
        state = new(White, default, default, null, 0);
        Opacity = 1;
        Matrix = Matrix4x4.Identity;
        Shade = Shade.None;
        SetCamera(Matrix4x4.CreateOrthographicOffCenter(0, passes[^1].Width, 0, passes[^1].Height, -1, 1));
    }

    /// <summary>World to clip space, for row vectors.</summary>
    public void SetCamera(in Matrix4x4 camera)
    {
        var known = cameras.IndexOf(camera);
        if (known < 0)
            cameras.Add(camera);
        state = state with { Camera = known < 0 ? cameras.Count - 1 : known };
    }

    /// <summary>Where a point appears, in pixels of the pass from its top left. Behind the camera it is mirrored.</summary>
    public Vector2 ToPixel(Vector3 point)
    {
        var place = System.Numerics.Vector3.Transform(point, Matrix);
        var clip = System.Numerics.Vector4.Transform(place, cameras[state.Camera]);
        var pass = passes[^1];
        return new((clip.X / clip.W + 1) / 2 * pass.Width, (1 - clip.Y / clip.W) / 2 * pass.Height);
    }

    /// <summary>Keeps what follows inside <paramref name="area"/> as well as inside the clip that holds now; of a turned area the box around it counts.</summary>
    public void ClipTo(Rect area)
    {
        Vector2 a = ToPixel(new(area.x, area.y)), b = ToPixel(new(area.Right, area.Top));
        Vector2 c = ToPixel(new(area.x, area.Top)), d = ToPixel(new(area.Right, area.y));
        var within = Clip ?? new(0, 0, passes[^1].Width, passes[^1].Height);
        var left = Math.Max(within.X, Round(Min(a.x, b.x, c.x, d.x)));
        var top = Math.Max(within.Y, Round(Min(a.y, b.y, c.y, d.y)));
        var right = Math.Min(within.X + within.Width, Round(-Min(-a.x, -b.x, -c.x, -d.x)));
        var bottom = Math.Min(within.Y + within.Height, Round(-Min(-a.y, -b.y, -c.y, -d.y)));
        Clip = new(left, top, Math.Max(0, right - left), Math.Max(0, bottom - top));

        static float Min(float a, float b, float c, float d) => MathF.Min(MathF.Min(a, b), MathF.Min(c, d));
        static int Round(float pixels) => (int)MathF.Round(Math.Clamp(pixels, -1e6f, 1e6f));
    }

    /// <summary>Room for triangles of the caller's own; indices count from the first vertex of the room. Fill it before anything else is drawn.</summary>
    public Span<Vertex> Triangles(Texture texture, int count, ReadOnlySpan<uint> corners)
    {
        if (corners.Length == 0)
            return default;
        state = state with { Texture = texture };
        if (calls.Count > passes[^1].FirstCall && calls[^1].State == state)
            calls[^1] = calls[^1] with { Indices = calls[^1].Indices + corners.Length };
        else
            calls.Add(new(state, indices.Count, corners.Length));

        var first = vertices.Count;
        var at = indices.Count;
        CollectionsMarshal.SetCount(indices, at + corners.Length);
        var to = CollectionsMarshal.AsSpan(indices)[at..];
        // Figures have many thousands of them.
        var wide = MemoryMarshal.Cast<uint, Vector128<uint>>(corners);
        var wideTo = MemoryMarshal.Cast<uint, Vector128<uint>>(to);
        for (var i = 0; i < wide.Length; i++)
            wideTo[i] = wide[i] + Vector128.Create((uint)first);
        for (var i = wide.Length * Vector128<uint>.Count; i < corners.Length; i++)
            to[i] = corners[i] + (uint)first;
        CollectionsMarshal.SetCount(vertices, first + count);
        return CollectionsMarshal.AsSpan(vertices)[first..];
    }

    /// <summary>Room for <paramref name="count"/> quads of four vertices each: top left, top right, bottom right, bottom left.</summary>
    public Span<Vertex> Quads(Texture texture, int count)
    {
        if (quads.Length < count * 6)
        {
            quads = new uint[Math.Max(count, quads.Length / 6 * 2 + 16) * 6];
            for (uint i = 0, corner = 0; i < quads.Length; i += 6, corner += 4)
                (quads[i], quads[i + 1], quads[i + 2], quads[i + 3], quads[i + 4], quads[i + 5]) = (corner, corner + 1, corner + 2, corner, corner + 2, corner + 3);
        }
        return Triangles(texture, count * 4, quads.AsSpan(0, count * 6));
    }

    /// <summary>A parallelogram from its top left corner; <paramref name="uv"/> is the part of the texture, from the top left, 0 to 1.</summary>
    public void Quad(Texture texture, Vector3 topLeft, Vector3 across, Vector3 down, Rect uv, Color color)
    {
        if (Shade.Veil.a > 0)
        {
            // The veil lies over the picture in the shape of the picture.
            var (shade, effect) = (Shade, Effect);
            Shade = shade with { Veil = default };
            Quad(texture, topLeft, across, down, uv, color);
            (Shade, Effect) = (Shade.None, Effect.Silhouette);
            Quad(texture, topLeft, across, down, uv, shade.Veil.WithAlpha(shade.Veil.a * shade.Light.a * color.a));
            (Shade, Effect) = (shade, effect);
            return;
        }
        var lit = color * Shade.Light;
        var corner = System.Numerics.Vector3.Transform(topLeft, Matrix);
        var right = System.Numerics.Vector3.TransformNormal(across, Matrix);
        var below = System.Numerics.Vector3.TransformNormal(down, Matrix);
        Add(Tint(lit));
        if (Blend == Blend.Add || MathF.Max(lit.r, MathF.Max(lit.g, lit.b)) < 1.01f)
            return;
        // A vertex can't make a texture brighter than it is.
        Blend = Blend.Add;
        Add(Tint(new(lit.r - 1, lit.g - 1, lit.b - 1, lit.a)));
        Blend = Blend.Alpha;

        void Add(uint packed)
        {
            var to = Quads(texture, 1);
            to[0] = new(corner, new(uv.x, uv.y), packed);
            to[1] = new(corner + right, new(uv.Right, uv.y), packed);
            to[2] = new(corner + right + below, new(uv.Right, uv.Top), packed);
            to[3] = new(corner + below, new(uv.x, uv.Top), packed);
        }
    }

    /// <summary>An upright picture over <paramref name="area"/>, whose y points up.</summary>
    public void Picture(Texture texture, Rect area, Rect uv, Color color) =>
        Quad(texture, new(area.x, area.Top), new(area.width, 0), new(0, -area.height), uv, color);

    /// <summary>The whole sprite, stretched over <paramref name="area"/>.</summary>
    public void Sprite(Sprite sprite, Rect area, Color color) => Picture(sprite.Texture, area, sprite.Uv, color);

    /// <summary>
    /// The sprite around <paramref name="area"/>: corners keep their size, edges and middle stretch, and its
    /// <see cref="Sprite.Outset"/> lies outside. Where there is no room for the borders, they shrink together.
    /// </summary>
    /// <param name="unit">The length of one of its pixels.</param>
    public void NineSlice(Sprite sprite, Rect area, Color color, float unit = 1)
    {
        var outset = sprite.Outset;
        var border = sprite.Border;
        var outer = new Rect(
            area.x - outset.Left * unit, area.y - outset.Bottom * unit, area.width + outset.Across * unit, area.height + outset.Down * unit);
        if (border == default)
        {
            Sprite(sprite, outer, color);
            return;
        }
        var shrink = unit;
        if (border.Across * shrink > outer.width)
            shrink = outer.width / border.Across;
        if (border.Down * shrink > outer.height)
            shrink = outer.height / border.Down;

        var part = sprite.Area;
        Span<float> x = [outer.x, outer.x + border.Left * shrink, outer.Right - border.Right * shrink, outer.Right];
        Span<float> y = [outer.Top, outer.Top - border.Top * shrink, outer.y + border.Bottom * shrink, outer.y];
        Span<float> u = [part.x, part.x + border.Left, part.Right - border.Right, part.Right];
        Span<float> v = [part.y, part.y + border.Top, part.Top - border.Bottom, part.Top];

        var packed = Tint(color);
        var to = Triangles(sprite.Texture, 16, nineSlice);
        for (var row = 0; row < 4; row++)
        {
            for (var column = 0; column < 4; column++)
            {
                var at = System.Numerics.Vector3.Transform(new(x[column], y[row], 0), Matrix);
                to[row * 4 + column] = new(at, new(u[column] / sprite.Texture.Width, v[row] / sprite.Texture.Height), packed);
            }
        }
    }

    /// <summary>The colour as vertices carry it, under <see cref="Opacity"/>.</summary>
    public uint Tint(Color color) => color.WithAlpha(color.a * Opacity).Packed;
}

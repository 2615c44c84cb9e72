using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Records a frame as plain lists: vertices, indices, calls, passes. It knows no graphics library; tests read the lists.
/// </summary>
public sealed class Painter
{
    private static readonly uint[] quad = [0, 1, 2, 0, 2, 3];

    private readonly List<Vertex> vertices = [];
    private readonly List<uint> indices = [];
    private readonly List<DrawCall> calls = [];
    private readonly List<DrawPass> passes = [];
    private readonly List<Matrix4x4> cameras = [];
    private DrawState state = new(White, default, default, null, 0);

    /// <summary>One white pixel: draws plain colours.</summary>
    public static Texture White { get; } = new(1, 1, [255, 255, 255, 255]) { Name = "white" };

    public ReadOnlySpan<Vertex> Vertices => CollectionsMarshal.AsSpan(vertices);
    public ReadOnlySpan<uint> Indices => CollectionsMarshal.AsSpan(indices);
    public ReadOnlySpan<DrawCall> Calls => CollectionsMarshal.AsSpan(calls);
    public ReadOnlySpan<DrawPass> Passes => CollectionsMarshal.AsSpan(passes);
    public ReadOnlySpan<Matrix4x4> Cameras => CollectionsMarshal.AsSpan(cameras);

    public Blend Blend { get => state.Blend; set => state = state with { Blend = value }; }
    public Effect Effect { get => state.Effect; set => state = state with { Effect = value }; }

    /// <summary>The area that is drawn to, in pixels of the pass from its top left; null is all of it.</summary>
    public Texture.Region? Clip { get => state.Clip; set => state = state with { Clip = value }; }

    /// <summary>Multiplies the opacity of all that follows.</summary>
    public float Opacity { get; set; } = 1;

    public void Begin()
    {
        vertices.Clear();
        indices.Clear();
        calls.Clear();
        passes.Clear();
        cameras.Clear();
        state = new(White, default, default, null, 0);
        Opacity = 1;
    }

    /// <summary>Starts a surface with a camera in its pixels, origin at the bottom left.</summary>
    public void BeginPass(Texture? target, int width, int height, Color clear)
    {
        passes.Add(new(target, width, height, clear, calls.Count));
        Clip = null;
        SetCamera(Matrix4x4.CreateOrthographicOffCenter(0, width, 0, height, -1, 1));
    }

    /// <summary>World to clip space, for row vectors.</summary>
    public void SetCamera(in Matrix4x4 camera)
    {
        cameras.Add(camera);
        state = state with { Camera = cameras.Count - 1 };
    }

    /// <summary>Room for triangles of the caller's own; indices count from the first vertex of the room.</summary>
    public Span<Vertex> Triangles(Texture texture, int count, ReadOnlySpan<uint> corners)
    {
        state = state with { Texture = texture };
        if (calls.Count > passes[^1].FirstCall && calls[^1].State == state)
            calls[^1] = calls[^1] with { Indices = calls[^1].Indices + corners.Length };
        else
            calls.Add(new(state, indices.Count, corners.Length));

        var first = vertices.Count;
        var at = indices.Count;
        CollectionsMarshal.SetCount(indices, at + corners.Length);
        var to = CollectionsMarshal.AsSpan(indices)[at..];
        for (var i = 0; i < corners.Length; i++)
            to[i] = corners[i] + (uint)first;
        CollectionsMarshal.SetCount(vertices, first + count);
        return CollectionsMarshal.AsSpan(vertices)[first..];
    }

    /// <summary>A parallelogram from its top left corner; <paramref name="uv"/> is the part of the texture, from the top left, 0 to 1.</summary>
    public void Quad(Texture texture, Vector3 topLeft, Vector3 across, Vector3 down, Rect uv, Color color)
    {
        var packed = color.WithAlpha(color.a * Opacity).Packed;
        var to = Triangles(texture, 4, quad);
        to[0] = new(topLeft, new(uv.x, uv.y), packed);
        to[1] = new(topLeft + across, new(uv.Right, uv.y), packed);
        to[2] = new(topLeft + across + down, new(uv.Right, uv.Top), packed);
        to[3] = new(topLeft + down, new(uv.x, uv.Top), packed);
    }

    /// <summary>An upright picture over <paramref name="area"/>, whose y points up.</summary>
    public void Picture(Texture texture, Rect area, Rect uv, Color color) =>
        Quad(texture, new(area.x, area.Top), new(area.width, 0), new(0, -area.height), uv, color);
}

using System.Numerics;

namespace Engine;

/// <summary>
/// Shows the world on the screen or on a texture, as seen from its object along +z. Points of the screen are in pixels
/// from the bottom left.
/// </summary>
public sealed class Camera : Component
{
    private const float Near = 0.05f, Far = 2000;

    /// <summary>The tag that marks the main camera.</summary>
    public const string MainTag = "MainCamera";

    /// <summary>The active camera that is marked as the main one.</summary>
    public static Camera? Main => World.CurrentOrNull?.System<Renderer>().MainCamera;

    public bool IsOrthographic { get; set; }

    /// <summary>Degrees from the lower to the upper edge, with perspective.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>World units from the lower to the upper edge, without perspective.</summary>
    public float Height { get; set; } = 10;

    /// <summary>Cameras with higher numbers draw over others.</summary>
    public int Order { get; set; }

    /// <summary>The part of the screen or texture that it fills, 0 to 1 from the bottom left.</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Draws onto this texture instead of the screen.</summary>
    public Texture? Target { get; set; }

    /// <summary>Fills its part of the screen first. A transparent one leaves what lower cameras drew.</summary>
    public Color Background { get; set; } = Color.Black;

    /// <summary>Drawn over the background, large enough to cover it all.</summary>
    public Sprite? Backdrop { get; set; }

    /// <summary>Only these layers are seen; without any, all.</summary>
    public string[] Layers { get; set; } = [];

    /// <summary>Layers that it doesn't see.</summary>
    public string[] HiddenLayers { get; set; } = [];

    /// <summary>Draws only as part of another camera's <see cref="Stack"/>, and no background.</summary>
    public bool IsOverlay { get; set; }

    /// <summary>Overlay cameras that draw over this one's picture, in this order.</summary>
    public List<Camera> Stack { get; set; } = [];

    /// <summary>The camera's part of the screen or texture in pixels, from the bottom left.</summary>
    public Rect Area
    {
        get
        {
            float width = Target?.Width ?? World.Screen.Width, height = Target?.Height ?? World.Screen.Height;
            return new(Viewport.x * width, Viewport.y * height, Viewport.width * width, Viewport.height * height);
        }
    }

    public bool Sees(SceneObject thing) =>
        (Layers.Length == 0 || Array.IndexOf(Layers, thing.Layer) >= 0) && Array.IndexOf(HiddenLayers, thing.Layer) < 0;

    /// <summary>How far before the camera a point lies.</summary>
    public float DepthOf(Vector3 point) => Vector3.Dot(point - Transform.Position, Transform.Forward);

    /// <summary>Where a point of the world appears; z is its depth, below 0 behind the camera.</summary>
    public Vector3 ToScreen(Vector3 point)
    {
        var way = point - Transform.Position;
        var depth = Vector3.Dot(way, Transform.Forward);
        var (area, half) = (Area, HalfHeight(depth));
        var scale = area.height / 2 / half;
        return new(area.Center.x + Vector3.Dot(way, Transform.Right) * scale, area.Center.y + Vector3.Dot(way, Transform.Up) * scale, depth);
    }

    /// <summary>The point of the world that appears at (x, y) and has depth z. With perspective and no depth, that is the camera's own place for all.</summary>
    public Vector3 ToWorld(Vector3 screen)
    {
        var area = Area;
        var scale = HalfHeight(screen.z) / (area.height / 2);
        return Transform.Position + Transform.Forward * screen.z
            + Transform.Right * ((screen.x - area.Center.x) * scale) + Transform.Up * ((screen.y - area.Center.y) * scale);
    }

    public Ray RayAt(Vector2 screen)
    {
        var origin = ToWorld(new(screen.x, screen.y, 0));
        return new(origin, (ToWorld(new(screen.x, screen.y, 1)) - origin).Normalized);
    }

    /// <summary>World to clip space, for row vectors.</summary>
    internal Matrix4x4 Matrix
    {
        get
        {
            var area = Area;
            Vector3 right = Transform.Right, up = Transform.Up, forward = Transform.Forward, at = Transform.Position;
            var view = new Matrix4x4(
                right.x, up.x, forward.x, 0, right.y, up.y, forward.y, 0, right.z, up.z, forward.z, 0,
                -Vector3.Dot(at, right), -Vector3.Dot(at, up), -Vector3.Dot(at, forward), 1);
            var y = 1 / HalfHeight(1);
            var x = y * area.height / area.width;
            var lens = IsOrthographic
                ? new Matrix4x4(x, 0, 0, 0, 0, y, 0, 0, 0, 0, 1 / Far, 0, 0, 0, 0, 1)
                : new Matrix4x4(x, 0, 0, 0, 0, y, 0, 0, 0, 0, (Far + Near) / (Far - Near), 1, 0, 0, -2 * Far * Near / (Far - Near), 0);
            var part = new Matrix4x4(
                Viewport.width, 0, 0, 0, 0, Viewport.height, 0, 0, 0, 0, 1, 0,
                Viewport.x * 2 + Viewport.width - 1, Viewport.y * 2 + Viewport.height - 1, 0, 1);
            return view * lens * part;
        }
    }

    protected internal override void OnEnabled() => World.System<Renderer>().Add(this);
    protected internal override void OnDisabled() => World.System<Renderer>().Remove(this);

    private float HalfHeight(float depth) => IsOrthographic ? Height / 2 : depth * MathF.Tan(FieldOfView * MathF.PI / 360);
}

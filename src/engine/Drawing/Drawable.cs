namespace Engine;

/// <summary>
/// Something that cameras see. They draw by <see cref="Material.Queue"/>, then by <see cref="Order"/>, then from far to
/// near; of what lies in one plane, the later one covers the earlier.
/// </summary>
public abstract class Drawable : Component
{
    /// <summary>The drawable's place in the renderer's list, below 0 for none, and when it came there.</summary>
    internal int Slot = -1, Age;

    public int Order { get; set; }

    public Material Material { get; set; } = new();

    /// <summary>The point whose depth the whole picture has.</summary>
    protected internal virtual Vector3 Foot => Transform.Position;

    /// <summary>
    /// Whether somebody who points there means this picture, clear parts and all. Only people and pictures that face the camera know.
    /// </summary>
    public virtual bool IsAt(Camera camera, Ray ray) => false;

    /// <summary>
    /// Draws with the world's coordinates. <see cref="Painter.Shade"/> holds what light and material do to its colours.
    /// </summary>
    protected internal abstract void Draw(Painter painter, Camera camera);

    protected internal override void OnEnabled() => World.System<Renderer>().Add(this);
    protected internal override void OnDisabled() => World.System<Renderer>().Remove(this);

    /// <summary>The object's place and size, turned like the camera.</summary>
    protected System.Numerics.Matrix4x4 Facing(Camera camera)
    {
        var size = Transform.WorldScale;
        var matrix = System.Numerics.Matrix4x4.CreateScale(size.x, size.y, size.z) * System.Numerics.Matrix4x4.CreateFromQuaternion(camera.Transform.Rotation);
        matrix.Translation = Transform.Position;
        return matrix;
    }

    /// <summary>Where a ray meets what is turned like the camera, as the object measures it. Null when that lies behind.</summary>
    protected Vector2? MeetsFacing(Camera camera, Ray ray)
    {
        var distance = (camera.DepthOf(Transform.Position) - camera.DepthOf(ray.Origin)) / Vector3.Dot(ray.Direction, camera.Transform.Forward);
        if (!(distance > 0))
            return null;
        var (way, size) = (ray.At(distance) - Transform.Position, Transform.WorldScale);
        return new(Vector3.Dot(way, camera.Transform.Right) / size.x, Vector3.Dot(way, camera.Transform.Up) / size.y);
    }
}

/// <summary>How the colours of one thing in the world are changed.</summary>
public sealed class Material
{
    /// <summary>Free words that tell the things apart that code wants to tint.</summary>
    public string Shader { get; set; } = "";

    /// <summary>Multiplies the colours: (2, 2, 2) is twice as bright, which is how somebody looks who is struck.</summary>
    public Color BaseColor { get; set; } = Color.White;

    /// <summary>Things with a higher number are drawn later, wherever they stand.</summary>
    public int Queue { get; set; } = 3000;

    internal Shade Change(Shade shade) => shade with { Light = shade.Light * BaseColor.WithAlpha(Math.Clamp(BaseColor.a, 0, 1)) };
}

namespace Engine;

/// <summary>
/// A rectangle on a canvas. Its anchors are two points of the parent's rectangle, (0, 0) at the bottom left to (1, 1) at
/// the top right; <see cref="SizeDelta"/> is what it is larger than the area between them, and
/// <see cref="AnchoredPosition"/> the way from there to its pivot. Changing the anchors keeps these two.
/// </summary>
public sealed class RectTransform : Transform
{
    private static readonly Vector2 middle = new(0.5f, 0.5f);
    private float depth;

    internal RectTransform(SceneObject owner) : base(owner) { }

    public Vector2 AnchorMin { get; set { field = value; Invalidate(); } } = middle;
    public Vector2 AnchorMax { get; set { field = value; Invalidate(); } } = middle;
    public Vector2 Pivot { get; set { field = value; Invalidate(); } } = middle;
    public Vector2 AnchoredPosition { get; set { field = value; Invalidate(); } }
    public Vector2 SizeDelta { get; set { field = value; Invalidate(); } } = new(100, 100);

    public Vector2 Size
    {
        get
        {
            var parent = ParentSize;
            return new(
                (AnchorMax.x - AnchorMin.x) * parent.x + SizeDelta.x,
                (AnchorMax.y - AnchorMin.y) * parent.y + SizeDelta.y);
        }
        set => SizeDelta = value - (AnchorMax - AnchorMin) * ParentSize;
    }

    public float Width { get => Size.x; set => Size = new(value, Size.y); }
    public float Height { get => Size.y; set => Size = new(Size.x, value); }

    /// <summary>The rectangle around its own pivot.</summary>
    public Rect Local
    {
        get
        {
            var size = Size;
            return new(-Pivot.x * size.x, -Pivot.y * size.y, size.x, size.y);
        }
    }

    /// <summary>The rectangle in canvas units; of a turned one the box around it.</summary>
    public Rect WorldRect
    {
        get
        {
            var local = Local;
            Vector2 a = ToWorld(new(local.x, local.y)), b = ToWorld(new(local.Right, local.Top));
            Vector2 c = ToWorld(new(local.x, local.Top)), d = ToWorld(new(local.Right, local.y));
            float left = MathF.Min(MathF.Min(a.x, b.x), MathF.Min(c.x, d.x)), right = MathF.Max(MathF.Max(a.x, b.x), MathF.Max(c.x, d.x));
            float bottom = MathF.Min(MathF.Min(a.y, b.y), MathF.Min(c.y, d.y)), top = MathF.Max(MathF.Max(a.y, b.y), MathF.Max(c.y, d.y));
            return new(left, bottom, right - left, top - bottom);
        }
    }

    /// <summary>The pivot, seen from the parent's pivot.</summary>
    public override Vector3 LocalPosition
    {
        get
        {
            var at = Origin + AnchoredPosition;
            return new(at.x, at.y, depth);
        }
        set
        {
            depth = value.z;
            AnchoredPosition = (Vector2)value - Origin;
        }
    }

    /// <summary>Fills the parent but for these margins.</summary>
    public void Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        (AnchorMin, AnchorMax) = (default, Vector2.One);
        SizeDelta = new(-left - right, -top - bottom);
        AnchoredPosition = new(left * (1 - Pivot.x) - right * Pivot.x, bottom * (1 - Pivot.y) - top * Pivot.y);
    }

    /// <summary>Where the pivot lies without an anchored position.</summary>
    private Vector2 Origin
    {
        get
        {
            if (Parent is not RectTransform parent)
                return default;
            var anchor = AnchorMin + (AnchorMax - AnchorMin) * Pivot - parent.Pivot;
            return anchor * parent.Size;
        }
    }

    private Vector2 ParentSize => Parent is RectTransform parent ? parent.Size : default;
}

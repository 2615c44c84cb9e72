using System.Numerics;

namespace Engine;

/// <summary>
/// A rectangle on a canvas. Its anchors are two points of the parent's rectangle, (0, 0) at the bottom left to (1, 1) at
/// the top right; <see cref="SizeDelta"/> is what it is larger than the area between them, and
/// <see cref="AnchoredPosition"/> the way from there to its pivot. Changing the anchors keeps these two.
/// </summary>
public sealed class RectTransform : Transform
{
    private static readonly Vector2 middle = new(0.5f, 0.5f);
    private Vector2 anchoredPosition, sizeDelta = new(100, 100), size;
    private float depth;
    internal LayoutState Layout;
    private int sizeVersion = -1;

    internal RectTransform(SceneObject owner) : base(owner) { }

    public Vector2 AnchorMin { get; set => Reshape(ref field, value); } = middle;
    public Vector2 AnchorMax { get; set => Reshape(ref field, value); } = middle;
    public Vector2 Pivot { get; set => Reshape(ref field, value); } = middle;

    public Vector2 AnchoredPosition
    {
        get
        {
            Settle();
            return anchoredPosition;
        }
        set
        {
            if (anchoredPosition == value)
                return;
            anchoredPosition = value;
            Invalidate();
        }
    }

    public Vector2 SizeDelta
    {
        get
        {
            Settle();
            return sizeDelta;
        }
        set => Reshape(ref sizeDelta, value);
    }

    public Vector2 Size
    {
        get
        {
            Settle();
            return SizeNow;
        }
        set => SizeDelta = value - (AnchorMax - AnchorMin) * ParentSize;
    }

    public float Width { get => Size.x; set => Size = new(value, SizeNow.y); }
    public float Height { get => Size.y; set => Size = new(SizeNow.x, value); }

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
            // Reading it may arrange the parent, on whose size the origin depends.
            var place = AnchoredPosition;
            var at = Origin + place;
            return new(at.x, at.y, depth);
        }
        set
        {
            (depth, anchoredPosition) = (value.z, (Vector2)value - Origin);
            Invalidate();
        }
    }

    /// <summary>Fills the parent but for these margins.</summary>
    public void Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        (AnchorMin, AnchorMax) = (default, Vector2.One);
        SizeDelta = new(-left - right, -top - bottom);
        AnchoredPosition = new(left * (1 - Pivot.x) - right * Pivot.x, bottom * (1 - Pivot.y) - top * Pivot.y);
    }

    /// <summary>Ties this to one side of the parent, at a distance and with a size of its own. The other axis stays.</summary>
    public void SetInset(Side side, float inset, float size)
    {
        var axis = side is Side.Left or Side.Right ? Axis.X : Axis.Y;
        var atEnd = side is Side.Right or Side.Top;
        var anchor = atEnd ? 1 : 0;
        AnchorMin = AnchorMin.With(axis, anchor);
        AnchorMax = AnchorMax.With(axis, anchor);
        SizeDelta = SizeDelta.With(axis, size);
        var pivot = Pivot.Along(axis);
        AnchoredPosition = AnchoredPosition.With(axis, atEnd ? -inset - size * (1 - pivot) : inset + size * pivot);
    }

    /// <summary>
    /// Arranges all below once more, things that were moved out of their places too. After a change of texts, sizes or
    /// children nobody has to ask for it: whoever reads a place or a size gets the new one.
    /// </summary>
    public void Rebuild() => Owner.World.Layout.Rebuild(this);

    /// <summary>Where a ray goes through the plane of this rectangle, seen from its pivot; null when it doesn't.</summary>
    internal Vector2? Meet(Ray ray)
    {
        if (!Matrix4x4.Invert(Matrix, out var inverse))
            return null;
        var origin = System.Numerics.Vector3.Transform(ray.Origin, inverse);
        var way = System.Numerics.Vector3.TransformNormal(ray.Direction, inverse);
        var point = origin - way * (origin.Z / way.Z);
        return float.IsFinite(point.X) && float.IsFinite(point.Y) ? new(point.X, point.Y) : null;
    }

    internal override void CopyFrom(Transform other)
    {
        base.CopyFrom(other);
        var rect = (RectTransform)other;
        (AnchorMin, AnchorMax, Pivot) = (rect.AnchorMin, rect.AnchorMax, rect.Pivot);
        (anchoredPosition, sizeDelta, depth) = (rect.anchoredPosition, rect.sizeDelta, rect.depth);
    }

    internal bool IsMetBy(Ray ray) => Meet(ray) is { } point && Local.Contains(point);

    /// <summary>The size as it stands, without arranging anything first.</summary>
    internal Vector2 SizeNow
    {
        get
        {
            if (sizeVersion != Version)
            {
                size = sizeDelta + (AnchorMax - AnchorMin) * ParentSize;
                sizeVersion = Version;
            }
            return size;
        }
    }

    /// <summary>The size, content or children of this changed: what is arranged around and in it has to be looked at again.</summary>
    internal void Unsettle()
    {
        // Above something unsettled everything is so already.
        for (var at = this; at is { Layout.Settled: true }; at = at.Parent as RectTransform)
            at.Layout.Settled = false;
        if (Owner.LivingWorld is { } world)
            world.Layout.Pending = true;
    }

    /// <summary>The layout's own way to give a size along one axis.</summary>
    internal void Resize(Axis axis, float to)
    {
        var delta = to - (AnchorMax - AnchorMin).Along(axis) * ParentSize.Along(axis);
        if (sizeDelta.Along(axis) == delta)
            return;
        sizeDelta = sizeDelta.With(axis, delta);
        Invalidate();
    }

    /// <summary>The layout's own way to place the left or lower side in the parent, counted from the parent's.</summary>
    internal void Place(Axis axis, float start)
    {
        var anchor = (AnchorMin + (AnchorMax - AnchorMin) * Pivot).Along(axis) * ParentSize.Along(axis);
        var place = start + Pivot.Along(axis) * SizeNow.Along(axis) - anchor;
        if (anchoredPosition.Along(axis) == place)
            return;
        anchoredPosition = anchoredPosition.With(axis, place);
        Invalidate();
    }

    internal override void ChildrenChanged() => Unsettle();

    private protected override void Settle()
    {
        if (Owner.LivingWorld is { Layout.Pending: true } world)
            world.Layout.Settle();
    }

    private void Reshape(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        Invalidate();
        Unsettle();
    }

    /// <summary>Where the pivot lies without an anchored position.</summary>
    private Vector2 Origin
    {
        get
        {
            if (Parent is not RectTransform parent)
                return default;
            var anchor = AnchorMin + (AnchorMax - AnchorMin) * Pivot - parent.Pivot;
            return anchor * parent.SizeNow;
        }
    }

    private Vector2 ParentSize => Parent is RectTransform parent ? parent.SizeNow : default;
}

public enum Side { Left, Right, Top, Bottom }

using System.Numerics;

namespace Engine;

/// <summary>Where an object stands, how it is turned and scaled, and its place in the hierarchy.</summary>
public class Transform
{
    private readonly List<Transform> children = [];
    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 scale = Vector3.One;
    private Matrix4x4 matrix;
    private Quaternion worldRotation;
    private bool stale = true;

    internal Transform(SceneObject owner) => Owner = owner;

    public SceneObject Owner { get; }
    public Transform? Parent { get; private set; }
    public IReadOnlyList<Transform> Children => children;

    /// <summary>The children, to be walked through without garbage.</summary>
    internal List<Transform> Below => children;

    /// <summary>Rises with every change of this placement or of one above it: compare it to see whether something moved.</summary>
    public int Version { get; private set; }

    public virtual Vector3 LocalPosition
    {
        get => position;
        set
        {
            position = value;
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => rotation;
        set
        {
            rotation = value;
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => scale;
        set
        {
            scale = value;
            Invalidate();
        }
    }

    /// <summary>Degrees, 0 to 360 when read.</summary>
    public Vector3 LocalEuler
    {
        get => rotation.Euler;
        set => LocalRotation = Quaternion.FromEuler(value);
    }

    public Vector3 Position
    {
        get
        {
            Settle();
            ref readonly var m = ref Matrix;
            return new(m.M41, m.M42, m.M43);
        }
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            _ = Matrix;
            return worldRotation;
        }
        set => LocalRotation = Parent is null ? value : (Parent.Rotation.Inverse * value).Normalized;
    }

    public Vector3 Euler
    {
        get => Rotation.Euler;
        set => Rotation = Quaternion.FromEuler(value);
    }

    /// <summary>The length that one local unit has in the world, along each axis.</summary>
    public Vector3 WorldScale
    {
        get
        {
            ref readonly var m = ref Matrix;
            return new(new Vector3(m.M11, m.M12, m.M13).Length, new Vector3(m.M21, m.M22, m.M23).Length, new Vector3(m.M31, m.M32, m.M33).Length);
        }
    }

    public Vector3 Forward => Rotation * Vector3.Forward;
    public Vector3 Right => Rotation * Vector3.Right;
    public Vector3 Up => Rotation * Vector3.Up;

    /// <summary>Local to world, for row vectors.</summary>
    public ref readonly Matrix4x4 Matrix
    {
        get
        {
            if (stale)
                Compute();
            return ref matrix;
        }
    }

    public Vector3 ToWorld(Vector3 local) => System.Numerics.Vector3.Transform(local, Matrix);

    public Vector3 ToLocal(Vector3 point) =>
        Matrix4x4.Invert(Matrix, out var inverse) ? System.Numerics.Vector3.Transform(point, inverse) : default(Vector3);

    public void Rotate(float degrees, Vector3 localAxis) => LocalRotation = (rotation * Quaternion.AngleAxis(degrees, localAxis)).Normalized;

    public void LookAt(Vector3 target) => Rotation = Quaternion.LookRotation(target - Position);

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? Owner.Scene?.RootList.IndexOf(this) ?? 0;
        set
        {
            if ((Parent?.children ?? Owner.Scene?.RootList) is not { } siblings)
                return;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.ChildrenChanged();
        }
    }

    public void SetFirst() => SiblingIndex = 0;
    public void SetLast() => SiblingIndex = int.MaxValue;

    /// <summary>
    /// Hangs this below <paramref name="parent"/>, or makes it a root of the active scene. Either its place in the world
    /// stays, or its place relative to the parent.
    /// </summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (parent == Parent && (parent is not null || Owner.Scene is not null))
            return;
        for (var above = parent; above is not null; above = above.Parent)
        {
            if (above == this)
                throw new InvalidOperationException($"{Owner.Path} can't hang below itself");
        }
        var (place, turn, size) = keepWorld ? (Position, Rotation, WorldScale) : default;

        if (Parent is not null)
            Detach();
        else
            Owner.Scene?.RootList.Remove(this);
        Parent = parent;
        var scene = parent?.Owner.Scene ?? (parent is null ? Owner.Scene ?? World.Current.Scenes.Active : null);
        if (parent is not null)
            parent.children.Add(this);
        else
            scene!.RootList.Add(this);
        Owner.Place(scene);
        Invalidate();
        parent?.ChildrenChanged();

        if (keepWorld)
        {
            Position = place;
            Rotation = turn;
            var above = parent?.WorldScale ?? Vector3.One;
            LocalScale = new(Ratio(size.x, above.x), Ratio(size.y, above.y), Ratio(size.z, above.z));
        }
        Owner.Wake();

        static float Ratio(float whole, float above) => above == 0 ? 0 : whole / above;
    }

    internal Transform? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
        {
            if (!child.Owner.Destroyed && name.SequenceEqual(child.Owner.Name))
                return child;
        }
        return null;
    }

    /// <summary>Leaves the parent without joining anything else.</summary>
    internal void Detach()
    {
        Parent?.children.Remove(this);
        Parent?.ChildrenChanged();
        Parent = null;
    }

    /// <summary>Takes over the local placement as it stands, for a copy that nobody has seen yet.</summary>
    internal virtual void CopyFrom(Transform other) =>
        (position, rotation, scale) = (other.position, other.rotation, other.scale);

    /// <summary>A child came, went, changed its place among the others or its active flag.</summary>
    internal virtual void ChildrenChanged() { }

    /// <summary>Brings the place up to date before somebody reads it.</summary>
    private protected virtual void Settle() { }

    /// <summary>This placement changed, and with it all below.</summary>
    protected internal void Invalidate()
    {
        Version++;
        stale = true;
        foreach (var child in children)
            child.Invalidate();
    }

    private void Compute()
    {
        var local = Matrix4x4.CreateFromQuaternion(rotation);
        local.M11 *= scale.x; local.M12 *= scale.x; local.M13 *= scale.x;
        local.M21 *= scale.y; local.M22 *= scale.y; local.M23 *= scale.y;
        local.M31 *= scale.z; local.M32 *= scale.z; local.M33 *= scale.z;
        var at = LocalPosition;
        local.M41 = at.x; local.M42 = at.y; local.M43 = at.z;
        if (Parent is null)
        {
            matrix = local;
            worldRotation = rotation;
        }
        else
        {
            matrix = local * Parent.Matrix;
            worldRotation = Parent.worldRotation * rotation;
        }
        stale = false;
    }
}

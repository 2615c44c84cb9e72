namespace Engine;

/// <summary>An object of a template or scene as it is packed, without its components.</summary>
internal sealed class PackedObject
{
    [Flags]
    private enum Has : byte { Inactive = 1, Rectangle = 2, Tag = 4, Layer = 8, Place = 16, Turn = 32, Scale = 64, Static = 128 }

    /// <summary>The place of the object's parent in the file; -1 for a root.</summary>
    public int Parent { get; set; } = -1;

    public required string Name { get; init; }
    public string Tag { get; set; } = "";
    public string Layer { get; set; } = "";
    public bool Active { get; set; } = true;
    public bool IsStatic { get; set; }
    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public Vector3 Scale { get; set; } = Vector3.One;

    public bool IsRectangle { get; set; }
    public Vector2 AnchorMin { get; set; } = new(0.5f, 0.5f);
    public Vector2 AnchorMax { get; set; } = new(0.5f, 0.5f);
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);
    public Vector2 SizeDelta { get; set; } = new(100, 100);

    public void Write(BinaryWriter to)
    {
        var has = (Active ? 0 : Has.Inactive) | (IsRectangle ? Has.Rectangle : 0) | (Tag == "" ? 0 : Has.Tag) | (Layer == "" ? 0 : Has.Layer)
            | (Position == default ? 0 : Has.Place) | (Rotation == Quaternion.Identity ? 0 : Has.Turn) | (Scale == Vector3.One ? 0 : Has.Scale) | (IsStatic ? Has.Static : 0);
        to.Write7BitEncodedInt(Parent + 1);
        to.Write(Name);
        to.Write((byte)has);
        if (has.HasFlag(Has.Tag))
            to.Write(Tag);
        if (has.HasFlag(Has.Layer))
            to.Write(Layer);
        if (has.HasFlag(Has.Place))
            Write(to, Position.x, Position.y, Position.z);
        if (has.HasFlag(Has.Turn))
            Write(to, Rotation.x, Rotation.y, Rotation.z, Rotation.w);
        if (has.HasFlag(Has.Scale))
            Write(to, Scale.x, Scale.y, Scale.z);
        if (IsRectangle)
            Write(to, AnchorMin.x, AnchorMin.y, AnchorMax.x, AnchorMax.y, Pivot.x, Pivot.y, SizeDelta.x, SizeDelta.y);
    }

    /// <summary>Makes the object and hangs it below its parent.</summary>
    public static SceneObject Read(BinaryReader from, List<SceneObject> before)
    {
        var parent = from.Read7BitEncodedInt() - 1;
        var name = from.ReadString();
        var has = (Has)from.ReadByte();
        var made = SceneObject.Detached(name, has.HasFlag(Has.Rectangle));
        if (has.HasFlag(Has.Tag))
            made.Tag = from.ReadString();
        if (has.HasFlag(Has.Layer))
            made.Layer = from.ReadString();
        (made.Active, made.IsStatic) = (!has.HasFlag(Has.Inactive), has.HasFlag(Has.Static));
        var at = has.HasFlag(Has.Place) ? new Vector3(from.ReadSingle(), from.ReadSingle(), from.ReadSingle()) : default;
        if (has.HasFlag(Has.Turn))
            made.Transform.LocalRotation = new(from.ReadSingle(), from.ReadSingle(), from.ReadSingle(), from.ReadSingle());
        if (has.HasFlag(Has.Scale))
            made.Transform.LocalScale = new(from.ReadSingle(), from.ReadSingle(), from.ReadSingle());
        made.Transform.LocalPosition = at;
        if (made.Transform is RectTransform rect)
        {
            rect.AnchorMin = new(from.ReadSingle(), from.ReadSingle());
            rect.AnchorMax = new(from.ReadSingle(), from.ReadSingle());
            rect.Pivot = new(from.ReadSingle(), from.ReadSingle());
            rect.SizeDelta = new(from.ReadSingle(), from.ReadSingle());
            rect.AnchoredPosition = at;
        }
        if (parent >= 0)
            made.Transform.SetParent(before[parent].Transform, keepWorld: false);
        return made;
    }

    private static void Write(BinaryWriter to, params ReadOnlySpan<float> numbers)
    {
        foreach (var number in numbers)
            to.Write(number);
    }
}

/// <summary>What follows in a packed value.</summary>
internal enum PackedTag : byte
{
    Nothing,
    No,
    Yes,
    /// <summary>A whole number: seven bits a byte, sign lowest.</summary>
    Whole,
    Single,
    Double,
    Text,
    /// <summary>A count and as many values.</summary>
    List,
    /// <summary>A class, a count and as many pairs of member and value.</summary>
    Record,
    /// <summary>Another asset, by its place in the list of links.</summary>
    Link,
    /// <summary>An object of the same file.</summary>
    Object,
    /// <summary>A component of the same file.</summary>
    Component,
    /// <summary>A count and as many pairs of component and method name.</summary>
    Calls,
}

namespace Engine;

/// <summary>A half line; its direction has length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>Where it meets the level plane at a height.</summary>
    public bool HitsLevel(float height, out Vector3 point)
    {
        var distance = (height - Origin.y) / Direction.y;
        var hits = distance >= 0 && float.IsFinite(distance);
        point = hits ? At(distance) : default;
        return hits;
    }
}

/// <summary>The upright box around something in the world.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Size => Max - Min;
    public Vector3 Center => (Min + Max) * 0.5f;
}

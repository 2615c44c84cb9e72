namespace Engine;

/// <summary>What the layout remembers of a rectangle.</summary>
internal struct LayoutState
{
    /// <summary>Nothing in it changed since it was arranged.</summary>
    public bool Settled;

    /// <summary>The size for which it was arranged.</summary>
    public Vector2 Size;

    /// <summary>What it asks for along each axis; null when it has no wishes.</summary>
    public Wish? Across, Up;

    /// <summary>Where its group wants it: the distances from the left and lower side of the group.</summary>
    private float? left, bottom;

    public readonly Wish? Wish(Axis axis) => axis == Axis.X ? Across : Up;

    /// <summary>Notes the place along one axis; false when it is the same as before.</summary>
    public bool TakePlace(Axis axis, float start)
    {
        ref var place = ref left;
        if (axis == Axis.Y)
            place = ref bottom;
        var isNew = place != start;
        place = start;
        return isNew;
    }
}

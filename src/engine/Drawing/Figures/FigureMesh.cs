using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Coloured triangles, back to front.</summary>
internal sealed class FigureMesh
{
    private readonly List<(Vector2 Place, uint Color)> points = [];
    private readonly List<uint> corners = [];

    public ReadOnlySpan<(Vector2 Place, uint Color)> Points => CollectionsMarshal.AsSpan(points);
    public ReadOnlySpan<uint> Corners => CollectionsMarshal.AsSpan(corners);

    public void Clear()
    {
        points.Clear();
        corners.Clear();
    }

    /// <summary>How much it has room for.</summary>
    public int Capacity => points.Capacity;

    public void Reserve(int pointCount, int cornerCount)
    {
        points.EnsureCapacity(pointCount);
        corners.EnsureCapacity(cornerCount);
    }

    /// <summary>Room for points; <paramref name="first"/> is the number of the first one.</summary>
    public Span<(Vector2 Place, uint Color)> AddPoints(int count, out uint first)
    {
        first = (uint)points.Count;
        CollectionsMarshal.SetCount(points, points.Count + count);
        return CollectionsMarshal.AsSpan(points)[(int)first..];
    }

    /// <summary>Takes back the last points, which weren't needed.</summary>
    public void RemovePoints(int count) => CollectionsMarshal.SetCount(points, points.Count - count);

    public Span<uint> AddCorners(int count)
    {
        var at = corners.Count;
        CollectionsMarshal.SetCount(corners, at + count);
        return CollectionsMarshal.AsSpan(corners)[at..];
    }
}

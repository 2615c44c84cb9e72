using System.Collections.Concurrent;

namespace K7;

/// <summary>One cell of the battle grid. What comes from <see cref="Get"/> is one object for everybody.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class Vec2 : IEquatable<Vec2>
{
    private static readonly ConcurrentDictionary<(int X, int Y), Vec2> cachedBlockVector = [];

    public int X;
    public int Y;

    public Vec2() { }

    public Vec2(int x, int y) => (X, Y) = (x, y);

    public static Vec2 Get(int x, int y) => cachedBlockVector.GetOrAdd((x, y), static at => new(at.X, at.Y));

    /// <summary>The centre of the block of three times three cells that holds this one.</summary>
    public static Vec2 GetMainPosition(int x, int y) => Get(x / 3 * 3 + 1, y / 3 * 3 + 1);

    /// <summary>Between the centres of both blocks: 0 within one, 3 to the next.</summary>
    public float GetDistance(Vec2 pos)
    {
        var (from, to) = (GetMainPosition(X, Y), GetMainPosition(pos.X, pos.Y));
        var (dx, dy) = (to.X - from.X, to.Y - from.Y);
        return MathF.Sqrt(dx * dx + dy * dy);
    }

    public Vector2 ToVector2() => new(X, Y);

    public bool Equals(Vec2? other) => other is not null && other.X == X && other.Y == Y;
    public override bool Equals(object? obj) => Equals(obj as Vec2);
    public override int GetHashCode() => HashCode.Combine(X, Y);
    public override string ToString() => $"({X},{Y})";
}

/// <summary>A cell as the file of a battle field holds it.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class CellInfo : IBattleInfo
{
    public Vec2 Point = new();
    public Vector3 Position;

    /// <summary>Whether the cell is the centre of its block.</summary>
    public bool IsMain;
}

public enum MoveDirection
{
    CENTER = -1,
    UP = 0,
    RIGHT = 1,
    DOWN = 2,
    LEFT = 3,
    UP_RIGHT = 4,
    UP_LEFT = 5,
    DOWN_RIGHT = 6,
    DOWN_LEFT = 7,
}

/// <summary>A cell on the way of a search.</summary>
public sealed class Vec2ForSearch
{
    public Vec2? Point;
    public int SearchDepth;
    public Vec2ForSearch? LastNode;
}

namespace K7.BattleSystem;

/// <summary>
/// Finds ways over the field, on a grid with two nodes to a unit. Whoever fights blocks the nodes around him for all others.
/// </summary>
public sealed class BattlePathFinder
{
    public const int PathFinderMapSizeX = 27;
    public const int PathFinderMapSizeY = 15;
    public const int MapScale = 2;

    /// <summary>How many edges of a path have one waypoint, at the end of the last: 3 for 1.5, in nodes of half a unit.</summary>
    public const float PathAccuracy = 1.5f;

    // The field that can be walked on, and where it begins.
    private const float OffsetPosX = 8;
    private const float OffsetPosY = 6;
    private const float EndX = 10;
    private const float EndY = 4;

    private const int Columns = PathFinderMapSizeX * MapScale;
    private const int Rows = PathFinderMapSizeY * MapScale;

    // Beyond these, the grid has nodes and the field no ground.
    private const int LastColumn = (int)((EndX + OffsetPosX) * MapScale);
    private const int LastRow = (int)((EndY + OffsetPosY) * MapScale);

    private const int EdgesToWaypoint = 3;
    private const float Diagonal = 1.41421356f;

    /// <summary>Others push whoever arrives: not the whole reach of a blow counts.</summary>
    private const float Margin = 0.95f;

    private static readonly (int X, int Y, float Cost)[] sides =
    [
        (0, 1, 1), (1, 0, 1), (0, -1, 1), (-1, 0, 1),
        (1, 1, Diagonal), (-1, 1, Diagonal), (1, -1, Diagonal), (-1, -1, Diagonal),
    ];

    private readonly byte[] blocked = new byte[Columns * Rows];
    private readonly Dictionary<int, int> centres = [];

    // Of the search that runs: a node is new to it until it bears its number.
    private readonly int[] seen = new int[Columns * Rows];
    private readonly int[] closed = new int[Columns * Rows];
    private readonly float[] costs = new float[Columns * Rows];
    private readonly short[] cameFrom = new short[Columns * Rows];
    private readonly PriorityQueue<int, float> open = new();
    private readonly List<int> nodes = [];
    private int search;

    public static bool IsOnField(Vector2 at) => at.x >= -OffsetPosX && at.x <= EndX && at.y >= -OffsetPosY && at.y <= EndY;

    /// <summary>The node of a point: column and row.</summary>
    public static (int Column, int Row) GetPathFindMapPos(Vector2 position) => (
        Math.Clamp((int)MathF.Floor((position.x + OffsetPosX) * MapScale), 0, Columns - 1),
        Math.Clamp((int)MathF.Floor((position.y + OffsetPosY) * MapScale), 0, Rows - 1));

    /// <summary>The point of a waypoint.</summary>
    public static Vector2 ToVector2(Vector2 pathFindPos) =>
        new(pathFindPos.x / MapScale - OffsetPosX, pathFindPos.y / MapScale - OffsetPosY);

    /// <summary>A role stands there now: it blocks the node and those around it.</summary>
    public void SyncPositionToPathFinder(int rid, Vector2 position)
    {
        var node = Node(position);
        if (centres.TryGetValue(rid, out var before))
        {
            if (before == node)
                return;
            Block(before, -1);
        }
        centres[rid] = node;
        Block(node, 1);
    }

    /// <summary>A role is in nobody's way any more.</summary>
    public void Release(int rid)
    {
        if (centres.Remove(rid, out var before))
            Block(before, -1);
    }

    /// <summary>Adds the waypoints to a path, in nodes. They lead as near as one can get.</summary>
    public void FindPath(List<Vector2> movePath, BattleRoleInstance role, Vector2 curPos, Vector2 desPos, float range)
    {
        var end = Search(Node(curPos), desPos, centres.GetValueOrDefault(role.Id, -1), role.Attr.AttackRange);
        nodes.Clear();
        for (var at = end; at >= 0; at = cameFrom[at])
            nodes.Add(at);
        var added = 0;
        // From behind: the last of the list is where the role stands.
        for (var edge = 0; edge < nodes.Count - 1 && added <= range * MapScale / PathAccuracy; edge++)
        {
            if (edge % EdgesToWaypoint != EdgesToWaypoint - 1 && edge != nodes.Count - 2)
                continue;
            var node = nodes[nodes.Count - 2 - edge];
            movePath.Add(new(node % Columns, node / Columns));
            added++;
        }
    }

    /// <summary>The node at which the way ends: the goal, or the one nearest to it.</summary>
    private int Search(int start, Vector2 to, int own, float reach)
    {
        search++;
        open.Clear();
        var goal = Node(to);
        var (goalX, goalY) = (goal % Columns, goal / Columns);
        // Who is chased blocks where he stands; beside him is near enough.
        var enough = blocked[goal] > 0 ? 2 : 0;
        var (nearest, least) = (start, float.MaxValue);
        Open(start, -1, 0);
        while (open.TryDequeue(out var at, out _))
        {
            if (closed[at] == search)
                continue;
            closed[at] = search;
            var (x, y) = (at % Columns, at / Columns);
            var left = Distance(x - goalX, y - goalY);
            if (left < least)
                (nearest, least) = (at, left);
            if (Math.Max(Math.Abs(x - goalX), Math.Abs(y - goalY)) <= enough && (enough == 0 || CanStrikeFrom(at)))
                return at;
            foreach (var (dx, dy, cost) in sides)
            {
                int nextX = x + dx, nextY = y + dy;
                if ((uint)nextX > LastColumn || (uint)nextY > LastRow)
                    continue;
                var next = nextX + nextY * Columns;
                if (closed[next] != search && (blocked[next] == 0 || IsAround(own, nextX, nextY)))
                    Open(next, at, costs[at] + cost);
            }
        }
        return nearest;

        // Nobody else may stand there, and who has no blow is content with any place.
        bool CanStrikeFrom(int node) =>
            blocked[node] == (IsAround(own, node % Columns, node / Columns) ? 1 : 0)
            && (reach == 0 || Vector2.Distance(ToVector2(new(node % Columns, node / Columns)), to) <= reach * Margin);

        void Open(int node, int from, float cost)
        {
            if (seen[node] == search && costs[node] <= cost)
                return;
            seen[node] = search;
            (costs[node], cameFrom[node]) = (cost, (short)from);
            open.Enqueue(node, cost + Distance(node % Columns - goalX, node / Columns - goalY));
        }
    }

    private static bool IsAround(int centre, int x, int y) =>
        centre >= 0 && Math.Abs(centre % Columns - x) <= 1 && Math.Abs(centre / Columns - y) <= 1;

    /// <summary>Straight and diagonal steps to a node.</summary>
    private static float Distance(int dx, int dy)
    {
        (dx, dy) = (Math.Abs(dx), Math.Abs(dy));
        return Math.Max(dx, dy) + (Diagonal - 1) * Math.Min(dx, dy);
    }

    private static int Node(Vector2 position)
    {
        var (column, row) = GetPathFindMapPos(position);
        return column + row * Columns;
    }

    private void Block(int centre, int by)
    {
        for (var x = Math.Max(centre % Columns - 1, 0); x <= Math.Min(centre % Columns + 1, Columns - 1); x++)
        {
            for (var y = Math.Max(centre / Columns - 1, 0); y <= Math.Min(centre / Columns + 1, Rows - 1); y++)
                blocked[x + y * Columns] += (byte)by;
        }
    }
}

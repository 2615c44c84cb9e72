/*
 * Searches a way over a level grid once, then hands it out frame by frame. Both Find methods let a
 * Search fill corners; the caller keeps the path and asks Next for a velocity in each frame. Next
 * uses the corners up from the front. When none are left, or the walker is stuck, Arrive turns him
 * to the goal and the velocity is zero from then on.
 */
namespace Scripts.GameMap;

/// <summary>A way over a map, around what stands there.</summary>
internal sealed class MapPath
{
    private const float Cell = 0.5f, Arrived = 0.1f, Patience = 0.5f;

    /// <summary>How far from a thing one stops.</summary>
    private const float Reach = 1.2f;

    /// <summary>Cells that are looked at for one way.</summary>
    private const int Most = 12_000;

    /// <summary>
    /// In walking order, without the starting point; empty means that there is nothing left to
    /// walk.
    /// </summary>
    private readonly List<Vector3> corners = [];
    private readonly Vector3 goal;
    private float stuck;
    private bool hasArrived;

    private MapPath(Vector3 goal) => this.goal = goal;

    /// <summary>To the place, or as near to it as one can get.</summary>
    public static MapPath Find(CharacterController walker, Vector3 place)
    {
        var path = new MapPath(place);
        new Search(walker, place, null).Run(path.corners);
        return path;
    }

    /// <summary>To the first place from which something can be reached, on whatever side of it.</summary>
    public static MapPath Find(CharacterController walker, Collider thing)
    {
        var path = new MapPath(thing.Transform.Position);
        new Search(walker, path.goal, thing).Run(path.corners);
        return path;
    }

    /// <summary>The way for this frame in units per second. At the end, the walker looks at what he went to.</summary>
    public Vector3 Next(CharacterController walker, float speed)
    {
        var at = walker.Transform.Position;
        while (corners.Count > 0 && Level(corners[0] - at).Length < Arrived)
            corners.RemoveAt(0);
        if (corners.Count == 0)
            return Arrive(walker);
        // Somebody may have stepped into the way.
        stuck = (walker.Velocity with { y = 0 }).Length < speed / 10 ? stuck + walker.World.Time.Delta : 0;
        // Counts seconds in a row below a tenth of the speed: at speed 4, less than 0.4 units per
        // second for over half a second ends the walk where he stands.
        if (stuck > Patience)
        {
            corners.Clear();
            return Arrive(walker);
        }
        var way = Level(corners[0] - at);
        // A full step would overshoot the last corner, so the rest is walked here and zero
        // returned, or the caller would move him again. At speed 4 and 0.05 seconds a step is 0.2,
        // which covers a rest of 0.15.
        if (corners.Count == 1 && way.Length <= speed * walker.World.Time.Delta)
        {
            corners.Clear();
            walker.Move(way);
            return Arrive(walker);
        }
        return way.Normalized * speed;
    }

    private Vector3 Arrive(CharacterController walker)
    {
        // Turns him only once, since Next comes here again as long as the path is kept. Within 0.2
        // of the goal he keeps his direction.
        if (!hasArrived && Level(goal - walker.Transform.Position) is { Length: > Arrived * 2 } ahead)
            walker.Transform.Rotation = Quaternion.LookRotation(ahead);
        hasArrived = true;
        return default;
    }

    private static Vector3 Level(Vector3 way) => way with { y = 0 };

    /// <summary>The shortest way over a grid, without the corners that can be cut.</summary>
    private sealed class Search(CharacterController walker, Vector3 goal, Collider? thing)
    {
        private readonly Vector3 origin = walker.Transform.Position;
        private readonly Dictionary<(int X, int Z), ((int X, int Z) From, float Cost)> came = [];
        private readonly Dictionary<(int X, int Z), bool> free = [];
        private readonly Collider[] found = new Collider[8];

        /// <summary>
        /// An A* search: cells are taken by the cost so far plus the straight distance left. The
        /// taken cell with the least distance left is remembered, so a goal that can't be reached
        /// still gives a way towards it.
        /// </summary>
        public void Run(List<Vector3> corners)
        {
            var open = new PriorityQueue<(int X, int Z), float>();
            var nearest = (0, 0);
            var left = Left(nearest);
            came[nearest] = (nearest, 0);
            open.Enqueue(nearest, left);
            // The limit of 12,000 cells, each 0.25 square units, covers about 3,000 square units.
            while (left > Cell && came.Count < Most && open.TryDequeue(out var at, out _))
            {
                if (Left(at) < left)
                    (nearest, left) = (at, Left(at));
                // A solid thing can block the cells around its own middle, so being within reach
                // of it ends the search too.
                if (thing is not null && Reaches(at))
                {
                    nearest = at;
                    break;
                }
                for (var i = 0; i < 9; i++)
                {
                    // Runs over a block of 3 by 3: i = 5 is (1, 0), and 4 is the cell itself,
                    // skipped below as no cheaper. A straight step costs 0.5, a diagonal one about
                    // 0.71.
                    var next = (X: at.X + i % 3 - 1, Z: at.Z + i / 3 - 1);
                    var cost = came[at].Cost + Cell * MathF.Sqrt(Math.Abs(next.X - at.X) + Math.Abs(next.Z - at.Z));
                    if (came.TryGetValue(next, out var known) && known.Cost <= cost || !IsFree(next))
                        continue;
                    came[next] = (at, cost);
                    open.Enqueue(next, cost + Left(next));
                }
            }
            // Goes back from the end, so each place is put in front. The start costs 0 and is
            // never replaced, so the way back ends there.
            for (var at = nearest; at != (0, 0); at = came[at].From)
                corners.Insert(0, Place(at));
            // The last cell may be half a unit off, so the exact place is added if he fits there.
            if (thing is null && left <= Cell && IsFree(goal))
                corners.Add(goal with { y = origin.y });
            CutCorners(corners);
        }

        private Vector3 Place((int X, int Z) cell) => origin + new Vector3(cell.X * Cell, 0, cell.Z * Cell);

        private float Left((int X, int Z) cell) => Level(goal - Place(cell)).Length;

        private bool Reaches((int X, int Z) cell) =>
            found.AsSpan(0, walker.World.System<Physics>().Find(Place(cell), Reach, found, thing!.Owner.Layer)).Contains(thing);

        private bool IsFree((int X, int Z) cell)
        {
            if (!free.TryGetValue(cell, out var known))
                free[cell] = known = IsFree(Place(cell));
            return known;
        }

        private bool IsFree(Vector3 place)
        {
            // At the height of his chest, so that the ground doesn't count.
            var count = walker.World.System<Physics>().Find(place with { y = origin.y + 0.6f }, walker.Radius + 0.05f, found);
            for (var i = 0; i < count; i++)
            {
                // His own collider would otherwise block the places around him.
                if (!found[i].IsTrigger && found[i] != walker)
                    return false;
            }
            return true;
        }

        private void CutCorners(List<Vector3> corners)
        {
            for (var i = 0; i + 1 < corners.Count;)
            {
                // After a removal i stays, so the same start is tried with the corner after next.
                // The last corner is never removed.
                if (IsFreeBetween(i == 0 ? origin : corners[i - 1], corners[i + 1]))
                    corners.RemoveAt(i);
                else
                    i++;
            }
        }

        private bool IsFreeBetween(Vector3 a, Vector3 b)
        {
            // Looks at most 0.2 apart: 0.9 units give 4 + 1 = 5 steps of 0.18. The added 1 also
            // avoids a division by zero when both places are the same.
            var steps = (int)(Vector3.Distance(a, b) / 0.2f) + 1;
            for (var i = 1; i <= steps; i++)
            {
                if (!IsFree(Vector3.Lerp(a, b, i / (float)steps)))
                    return false;
            }
            return true;
        }
    }
}

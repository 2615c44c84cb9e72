namespace Engine;

/// <summary>Walks to a destination over open ground, straight from corner to corner of its path, looking where it goes.</summary>
public sealed class NavigationAgent : Component
{
    /// <summary>Units per second.</summary>
    public float Speed { get; set; } = 3.5f;

    /// <summary>Degrees per second.</summary>
    public float TurnSpeed { get; set; } = 360;

    /// <summary>The corners that are still ahead. Empty, it stands still.</summary>
    [NotAuthored]
    public IReadOnlyList<Vector3> Path { get; set; } = [];

    /// <summary>The end of the path; setting it leads straight there.</summary>
    [NotAuthored]
    public Vector3 Destination
    {
        get => Path.Count > 0 ? Path[^1] : Transform.Position;
        set => Path = [value];
    }

    public float RemainingDistance
    {
        get
        {
            var (sum, from) = (0f, Transform.Position);
            for (var i = 0; i < Path.Count; i++)
            {
                sum += Vector3.Distance(from, Path[i]);
                from = Path[i];
            }
            return sum;
        }
    }

    public Vector3 Velocity { get; private set; }

    protected internal override void OnUpdate()
    {
        var start = Transform.Position;
        for (var left = Speed * Time.Delta; left > 0 && Path.Count > 0;)
        {
            var way = Path[0] - Transform.Position;
            var level = way with { y = 0 };
            if (!level.IsNear(default))
                Transform.Rotation = Quaternion.RotateTowards(Transform.Rotation, Quaternion.LookRotation(level), TurnSpeed * Time.Delta);
            Transform.Position = Vector3.MoveTowards(Transform.Position, Path[0], left);
            left -= way.Length;
            if (left >= 0)
                Path = [.. Path.Skip(1)];
        }
        Velocity = Time.Delta > 0 ? (Transform.Position - start) / Time.Delta : default;
    }

    protected internal override void OnDisabled() => Velocity = default;
}

namespace Scripts.GameMap;

/// <summary>A line from one thing to another, wherever they go.</summary>
public sealed class LineManager : Component
{
    public LineRenderer line = null!;
    public Transform pos1 = null!;
    public Transform pos2 = null!;

    protected override void OnStart() => line.Points = [default, default];

    protected override void OnUpdate() => (line.Points[0], line.Points[1]) = (pos1.Position, pos2.Position);
}

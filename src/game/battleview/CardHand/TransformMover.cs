namespace Tools.UI;

/// <summary>Lets buttons move its object.</summary>
public sealed class TransformMover : Component
{
    public void MoveUp() => Transform.LocalPosition += Vector3.Up;
    public void MoveDown() => Transform.LocalPosition -= Vector3.Up;
}

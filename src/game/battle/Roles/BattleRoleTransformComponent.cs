namespace K7.BattleSystem;

/// <summary>Where a role stands. The ground is x and z, y the height above it.</summary>
public struct BattleRoleTransformComponent
{
    public Vector3 PositionVec3;
    public Quaternion Rotation;

    public readonly Vector2 Position => new(PositionVec3.x, PositionVec3.z);

    /// <summary>On the ground.</summary>
    public readonly float DistanceTo(Vector2 targetPosition) => Vector2.Distance(Position, targetPosition);
}

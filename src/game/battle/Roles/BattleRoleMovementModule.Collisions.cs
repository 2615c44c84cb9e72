namespace K7.BattleSystem;

public sealed partial class BattleRoleMovementModule
{
    /// <summary>Nearer than that, two roles stand on each other, and there is no way from one to the other.</summary>
    private const float COLLIDER_DIAM_MIN = 0.05f;

    /// <summary>The part of an overlap that is undone in a pass.</summary>
    private const float PushShare = 0.5f * 0.1f;

    private void CheckCollider()
    {
        if (!_role.Stat.IsFighting)
            return;
        var grid = _battle.GridHelper;
        if (grid.GetCell(_role.Transform.Position) is null && grid.GetNearestCell(_role.Transform.PositionVec3) is { } cell)
        {
            _role.Transform.PositionVec3 = cell.Position;
            SyncPositionToPlugin();
        }
        if (IsPassThroughing || !_role.Stat.IsCollider)
            return;
        var radius = _role.Attr.ColliderRadius;
        foreach (var other in _battle.RoleHelper.RoleList)
        {
            if (other == _role || !other.Stat.IsSelectable || other.Movement.IsPassThroughing)
                continue;
            var (own, way) = (_role.Transform.Position, other.Transform.Position - _role.Transform.Position);
            var reach = radius + other.Attr.ColliderRadius;
            if (way.LengthSquared >= reach * reach)
                continue;
            // Two on one point part to the left and to the right, who came first to the left.
            var direction = way.Length < COLLIDER_DIAM_MIN ? new Vector2(_role.Id < other.Id ? 1 : -1, 0) : way.Normalized;
            var push = direction * (reach * PushShare);
            if (other.Attr.Weight > _role.Attr.Weight || IsMoving)
                _role.Transform.PositionVec3 = Ground(own - push);
            else
                other.Transform.PositionVec3 = Ground(other.Transform.Position + push);
            SyncPositionToPlugin();
        }

        static Vector3 Ground(Vector2 at) => new(at.x, 0, at.y);
    }
}

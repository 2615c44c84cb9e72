namespace K7.BattleSystem;

/// <summary>
/// Moves a role in straight segments that take their time: along a path, to a point, in a dash. Roles that overlap are
/// pushed apart.
/// </summary>
public sealed class BattleRoleMovementModule : BattleRoleSystemBase
{
    /// <summary>The speed of the walking animation, for each unit of speed over the ground.</summary>
    private const float MOVE_ANIM_SPEED_RATE = 0.4f;

    /// <summary>Passes are a little shorter or longer than planned. A step for each loses no time.</summary>
    private const float EachPass = 0;

    /// <summary>Nearer than that, two roles stand on each other, and there is no way from one to the other.</summary>
    private const float COLLIDER_DIAM_MIN = 0.05f;

    /// <summary>The part of an overlap that is undone in a pass.</summary>
    private const float PushShare = 0.5f * 0.1f;

    private readonly List<Vector2> movePath = [];
    private readonly Action<float> step;
    private MoveContext segment;
    private Vector2 velocity;
    private float onceMovingTimer, shownSpeed, animSpeed;
    private IObservableAction? moveAction;
    private bool hasSettled;

    public BattleRoleMovementModule(BattleInstance battle, BattleRoleInstance role) : base(battle, role) => step = Step;

    /// <summary>A script has sent it somewhere; it chases nobody.</summary>
    public bool IsForceMoving { get; set; }
    public Vector2 ForceMovePos { get; set; }
    public bool IsMoving { get; private set; }
    public bool IsPassThroughing { get; private set; }
    public bool IsDashing { get; private set; }

    /// <summary>Asked at each step of the segment: true ends it.</summary>
    public Func<bool>? CheckStopEvent { get; set; }

    public void OnUpdate(float dt)
    {
        CheckCollider();
        if (IsMoving || moveAction is not null)
            return;
        if (movePath.Count > 0)
            Continue();
        else if (hasSettled && _role.Stat.IsFighting && _role.AI.LockedEnemy is { } enemy)
            LookAt(enemy.Transform.Position);
    }

    public void ClearMovePath() => movePath.Clear();

    /// <summary>Plans a way; false when the role has been sent somewhere and is there.</summary>
    public bool CaculatePath(Vector2 desPos, float range)
    {
        if (IsForceMoving)
        {
            if (HasReachedPos(ForceMovePos))
            {
                IsForceMoving = false;
                return false;
            }
            desPos = ForceMovePos;
        }
        _battle.PathFinder.FindPath(movePath, _role, _role.Transform.Position, desPos, range);
        return true;
    }

    /// <returns>False when there is no way left.</returns>
    public bool MoveOnPath(float moveSpeed)
    {
        if (NextPoint() is not { } next)
            return false;
        MoveTo(next, moveSpeed);
        return true;
    }

    public void MoveTo(Vector2 nextPos, float moveSpeed)
    {
        if (BattleLogger.IsHeard)
            BattleLogger.GameInfo("{0}{1}准备移动到{2}", _role.Name, _role.Transform.Position, nextPos);
        DoMoveTo(new(nextPos) { Duration = Vector2.Distance(_role.Transform.Position, nextPos) / moveSpeed }, false);
    }

    /// <param name="isContinuous">It goes on with a path.</param>
    public void DoMoveTo(in MoveContext moveContext, bool isContinuous)
    {
        if (_role.Stat.IsDead)
            return;
        if (movePath.Count == 0 && !isContinuous)
            MoveComplete();
        Move(moveContext);
    }

    public void DashTo(Vector2 tagPos, in MoveContext moveContext)
    {
        StopMove();
        var from = _role.Transform.Position;
        if (BattleLogger.IsHeard)
            BattleLogger.GameInfo("{0}准备从世界坐标({1},{2})Dash到世界坐标({3},{4})", _role.Key, from.x, from.y, tagPos.x, tagPos.y);
        _role.Stat.BattleFlagDic["CMD__last_dash_dis"] = ((int)MathF.Ceiling(Vector2.Distance(from, tagPos))).Text();
        DoMoveTo(moveContext, false);
    }

    public void StopMove()
    {
        movePath.Clear();
        MoveComplete();
    }

    public void PauseMove()
    {
        _battle.View.RoleMove(_role, 0);
        SyncPositionToPlugin();
    }

    public void ResumeMove()
    {
        _battle.View.RoleMove(_role, animSpeed);
        SyncPositionToPlugin();
    }

    public bool HasReachedPos(Vector2 desPos) => _role.Transform.DistanceTo(desPos) < 0.5f;

    /// <summary>Turns about the vertical axis.</summary>
    public void LookAt(Vector2 tagPos)
    {
        var way = tagPos - _role.Transform.Position;
        if (way.LengthSquared < 1e-10f)
            return;
        var (sin, cos) = MathF.SinCos(MathF.Atan2(way.x, way.y) / 2);
        _role.Transform.Rotation = new(0, sin, 0, cos);
    }

    /// <summary>Tells the paths of others where it stands. Who doesn't fight is in nobody's way.</summary>
    public void SyncPositionToPlugin()
    {
        if (_role.Stat.IsFighting)
            _battle.PathFinder.SyncPositionToPathFinder(_role.Id, _role.Transform.Position);
        else
            _battle.PathFinder.Release(_role.Id);
    }

    /// <summary>At the edge of the field it stops instead.</summary>
    public void SetPosition(Vector2 desPos, bool isContinuous = false)
    {
        if (_role.Stat.IsDead || _role.Stat.RoleState == BattleRoleState.IsVirtual)
            return;
        if (!BattlePathFinder.IsOnField(desPos))
        {
            StopMove();
            return;
        }
        _role.Transform.PositionVec3 = new(desPos.x, 0, desPos.y);
        if (!isContinuous)
            MoveComplete();
    }

    private Vector2? NextPoint()
    {
        if (movePath.Count == 0)
            return null;
        if (!_role.Stat.IsBlock)
            return BattlePathFinder.ToVector2(movePath[0]);
        StopMove();
        return null;
    }

    /// <summary>The next waypoint, at the pace that is the role's own.</summary>
    private void Continue()
    {
        movePath.RemoveAt(0);
        if (NextPoint() is { } next)
            DoMoveTo(new(next) { Duration = Vector2.Distance(_role.Transform.Position, next) / _role.Attr.MoveSpeed }, true);
        else
            MoveComplete();
    }

    private void Move(in MoveContext way)
    {
        segment = way;
        onceMovingTimer = 0;
        IsPassThroughing |= way.PassThough;
        IsDashing |= way.IsDash;
        if (!(way.Duration > 0) || float.IsInfinity(way.Duration))
        {
            SetPosition(way.Duration > 0 ? _role.Transform.Position : way.DesPos);
            return;
        }
        velocity = (way.DesPos - _role.Transform.Position) / way.Duration;
        if (!IsPassThroughing)
            animSpeed = velocity.Length * MOVE_ANIM_SPEED_RATE;
        Show(animSpeed);
        Face(way.DesPos);
        moveAction?.Dispose();
        moveAction = _battle.BattleObservable.Interval(EachPass, step, way.MoveInBulletTime);
    }

    private void Step(float dt)
    {
        if (_role.Stat.IsDead || _role.Stat.RoleState == BattleRoleState.IsVirtual)
            return;
        if (IsDashing ? HasDashedInto() : _battle.IsInBulletTime())
        {
            if (IsDashing)
                MoveComplete();
            return;
        }
        if (!IsDashing && (_role.Attr.Stun || _role.Attr.DisableMove))
        {
            StopMove();
            return;
        }
        if (onceMovingTimer > dt + segment.Duration || CheckStopEvent?.Invoke() == true)
        {
            MoveComplete();
            return;
        }
        onceMovingTimer += dt;
        var next = _role.Transform.Position + velocity * dt;
        if (!IsDashing)
            Face(next);
        IsMoving = true;
        SetPosition(next, true);
    }

    /// <summary>Somebody else stands where the dash leads, and it is there.</summary>
    private bool HasDashedInto()
    {
        var radius = _role.Attr.ColliderRadius;
        if (_role.Transform.DistanceTo(segment.DesPos) >= radius * 2)
            return false;
        foreach (var other in _battle.RoleHelper.RoleList)
        {
            if (other != _role && other.Stat.IsSelectable && other.Transform.DistanceTo(segment.DesPos) < radius + other.Attr.ColliderRadius)
                return true;
        }
        return false;
    }

    private void MoveComplete()
    {
        IsMoving = IsForceMoving = IsPassThroughing = IsDashing = false;
        moveAction?.Dispose();
        moveAction = null;
        onceMovingTimer = 0;
        CheckStopEvent = null;
        SyncPositionToPlugin();
        if (movePath.Count > 0)
            return;
        hasSettled = true;
        Show(animSpeed = 0);
    }

    private void Face(Vector2 at)
    {
        if (segment.LookAt != LookAtState.NoChange)
            LookAt(segment.LookAt == LookAtState.Forward ? at : -at);
    }

    /// <summary>The speed of its walk, when it isn't the one that the screen knows.</summary>
    private void Show(float speed)
    {
        if (speed == shownSpeed)
            return;
        shownSpeed = speed;
        _battle.View.RoleMove(_role, speed);
    }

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

/// <summary>A straight way, and how it is gone.</summary>
public struct MoveContext(Vector2 desPos)
{
    public Vector2 DesPos = desPos;

    /// <summary>In seconds.</summary>
    public float Duration = 0.5f;
    public LookAtState LookAt = LookAtState.Forward;
    public bool IsDash;

    /// <summary>Others don't hinder it.</summary>
    public bool PassThough;
    public bool MoveInBulletTime;
}

/// <summary>Where a role looks while it moves.</summary>
public enum LookAtState
{
    Backward = -1,
    NoChange = 0,
    Forward = 1,
}

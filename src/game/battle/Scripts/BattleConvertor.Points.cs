/*
 * Turns position words of the scripts into points of the field, and looks for points that no
 * fighting enemy stands close to. GetTagPosVec3 splits the text into a word and two offsets, finds
 * the role or point behind the word and, for the words that take offsets, subtracts them turned to
 * a facing. The "safer" words hand that point on to GetSaferPosVec3, which searches the circle
 * around the caster that runs through it. Flat points keep the scene's z in their y, and Ground
 * and Scene convert between the two.
 */
namespace K7.BattleSystem.Utility;

public static partial class BattleConvertor
{
    /// <summary>A safe point has no enemy within this distance.</summary>
    private const float SaferRange = 2.5f;

    public static Vector2 GetTagPos(BattleInstance battle, in BattleCastContext cast, string? posInfo, BattleRoleInstance cmdRole) =>
        Ground(GetTagPosVec3(battle, cast, posInfo, cmdRole));

    /// <summary>
    /// The point that a text means: a word, then how far behind and how far to the left of whoever looks from there,
    /// "tag_pos,1,0". A 1 is two units of the field.
    /// </summary>
    public static Vector3 GetTagPosVec3(BattleInstance battle, in BattleCastContext cast, string? posInfo, BattleRoleInstance cmdRole)
    {
        var parts = (posInfo ?? "").Split(',');
        var offset = new Vector3(Offset(parts, 1), 0, Offset(parts, 2));
        // Without a casting role the commanding one stands in, so "cast_pos" starts from cmdRole
        // and "hit_pos" finds both in one place.
        var caster = cast.CastRole ?? cmdRole;
        return parts[0] switch
        {
            "tag_pos" => cast.TargetRole is { } target ? Behind(target) : cmdRole.Transform.PositionVec3,
            "cast_pos" => Behind(caster),
            "last_battle_pos" => caster.LastBattlePos - GetOffsetPos(offset, caster.Transform.Rotation),
            "des_pos" => FromPoint(cast.TargetPos),
            "saved_pos" => FromPoint(caster.Team.SavedPos),
            "safest_pos" or "base_point" => Scene(cmdRole.Team.BasePos),
            "hit_pos" => PushedAway(),
            "rnd_away_point" => Away(),
            "rnd_mirrow_battle_bos" => new(Mirrored(cast.TargetPos.x), 0, Mirrored(cast.TargetPos.y)),
            "safer_cast_pos" => Safer(Behind(caster)),
            "safer_tag_pos" => cast.TargetRole is { } target ? Safer(Behind(target)) : cmdRole.Transform.PositionVec3,
            "safer_des_pos" => Safer(FromPoint(cast.TargetPos)),
            _ => default,
        };

        Vector3 Behind(BattleRoleInstance role) => role.Transform.PositionVec3 - GetOffsetPos(offset, role.Transform.Rotation);

        // A bare point has no facing of its own, so the offsets follow cmdRole's, and the height
        // becomes 0.
        Vector3 FromPoint(Vector2 point) => Scene(point) - GetOffsetPos(offset, cmdRole.Transform.Rotation);

        Vector3 PushedAway()
        {
            var (from, towards) = (cmdRole.Transform.PositionVec3, (caster.Transform.PositionVec3 - cmdRole.Transform.PositionVec3).Normalized);
            // On the same spot there is no direction to go by, so a fixed diagonal is used.
            // Otherwise, with cmdRole at x 0, the caster at x 4 and an offset of 2, towards.x is 1
            // and the result is x -2, straight away from the caster.
            if (towards.Length < 0.1f)
                towards = new(1, 0, 1);
            return new(from.x - towards.x * offset.x, from.y, from.z - towards.z * offset.x);
        }

        Vector3 Away()
        {
            var far = new Vector3(Draw(-10, 10), 0, Draw(-10, 10));
            var point = caster.Transform.PositionVec3 - GetOffsetPos(far, caster.Transform.Rotation);
            // A draw that lands where the grid has no cell isn't repeated; the caster's own place
            // is the answer.
            return battle.GridHelper.GetCell(point) is null ? caster.Transform.PositionVec3 : point;
        }

        float Mirrored(float at)
        {
            // Crosses to the other side of zero, into the outer half of the room left up to 6: at
            // 4 gives room 2, a way from 1 to 2 and so a result between -5 and -6.
            var room = 6 - MathF.Abs(at);
            var way = Draw(room / 2, room);
            return at < 0 ? way - at : -at - way;
        }

        float Draw(float a, float b) => (float)BattleTools.GetRandom(a, b, battle.Random);

        Vector3 Safer(Vector3 point)
        {
            var (origin, wanted) = (caster.Transform.Position, Ground(point));
            var angle = MathF.Atan2(wanted.y - origin.y, wanted.x - origin.x) * (180 / MathF.PI);
            return GetSaferPosVec3(battle, caster, origin, Vector2.Distance(origin, wanted), angle, 0);
        }
    }

    public static Vector2 GetSaferPos(
        BattleInstance battle, BattleRoleInstance role, Vector2 originPos, float radius, float originAngle, float offsetAngle) =>
        Ground(GetSaferPosVec3(battle, role, originPos, radius, originAngle, offsetAngle));

    /// <summary>The point of a circle without enemies near it that is nearest to an angle; the last one tried when there is none.</summary>
    public static Vector3 GetSaferPosVec3(
        BattleInstance battle, BattleRoleInstance role, Vector2 originPos, float radius, float originAngle, float offsetAngle)
    {
        for (; ; offsetAngle++)
        {
            var point = OnCircle(originAngle + offsetAngle);
            // Angles are tried in steps of one degree, the plus side before the minus side, so
            // from an offset of 0 the nearest safe one wins. Past 360 the point is returned
            // unchecked, which ends the loop when no angle is free of enemies.
            if (offsetAngle > 360 || IsSafe(point))
                return Scene(point);
            if (offsetAngle > 0 && OnCircle(originAngle - offsetAngle) is var other && IsSafe(other))
                return Scene(other);
        }

        Vector2 OnCircle(float angle)
        {
            var (sin, cos) = MathF.SinCos(angle * (MathF.PI / 180));
            return originPos + radius * new Vector2(cos, sin);
        }

        bool IsSafe(Vector2 point)
        {
            foreach (var enemy in battle.RoleHelper.RoleList)
            {
                if (enemy.IsFightingEnemyOf(role.Team.Id) && enemy.Transform.DistanceTo(point) < SaferRange)
                    return false;
            }
            return true;
        }
    }

    /// <summary>The part of an offset along a facing goes to x, the part to its right to z.</summary>
    public static Vector3 GetOffsetPos(Vector3 velocity, Quaternion rotation) =>
        new(Vector3.Dot(velocity, rotation * Vector3.Forward), 0, Vector3.Dot(velocity, rotation * Vector3.Right));

    private static float Offset(string[] parts, int at) =>
        at < parts.Length && parts[at].Trim() is { Length: > 0 } number ? BattleNumbers.Float(number) * BattleInstance.RangeSizeScale : 0;

    private static Vector2 Ground(Vector3 point) => new(point.x, point.z);

    private static Vector3 Scene(Vector2 point) => new(point.x, 0, point.y);
}

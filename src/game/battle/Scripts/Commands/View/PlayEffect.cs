/*
 * Plays a picture and a sound for the role. The place is worked out once from EftPos: a named base
 * point, less an offset turned by the caster's rotation. The picture takes its angle from the
 * executing role instead.
 */
namespace K7.BattleSystem;

[KXSkillCmd("effect")]
public sealed class PlayEffect : SkillCmd
{
    public string? EftPath { get; set; }

    /// <summary>In seconds.</summary>
    public float EftDur { get; set; }

    /// <summary>"tag_pos,1,0": at the target, a step behind it.</summary>
    public string? EftPos { get; set; }
    public string? SoundEffect { get; set; }

    /// <summary>Without effect: the picture stays where it begins.</summary>
    public bool IsChainToTarget { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        battle.View.PlayEffect(EftPath ?? "", EftDur, At(cast, role), QuaternionServer.QuaternionToEuler(role.Transform.Rotation));
        battle.View.PlaySound(role, SoundEffect);
    }

    private Vector3 At(in BattleCastContext cast, BattleRoleInstance role)
    {
        var own = role.Transform.PositionVec3;
        // Without EftPos the caster isn't needed; past this line CastRole must be set.
        if (string.IsNullOrEmpty(EftPos))
            return own;
        var parts = EftPos.Split(',');
        var offset = new Vector3(Part(1), 0, Part(2)) * BattleInstance.RangeSizeScale;
        // A missing target and an unknown word both fall back to the role's own place. For
        // "des_pos" the flat point's y becomes z, at height 0.
        var at = parts[0] switch
        {
            "tag_pos" => cast.TargetRole?.Transform.PositionVec3 ?? own,
            "des_pos" => new(cast.TargetPos.x, 0, cast.TargetPos.y),
            "last_battle_pos" => role.LastBattlePos,
            _ => own,
        };
        // The offset is subtracted, so a positive first number leads backwards, as in
        // "tag_pos,1,0".
        return at - BattleConvertor.GetOffsetPos(offset, cast.CastRole!.Transform.Rotation);

        // Numbers left off count as 0, so "tag_pos" alone has no offset.
        float Part(int place) => place < parts.Length ? Float(parts[place]) : 0;
    }
}

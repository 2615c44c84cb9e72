namespace K7.BattleSystem;

/// <summary>Two roles swap their places.</summary>
[KXSkillCmd("exchange_pos")]
public sealed class ExchangePos : SkillCmd
{
    public string? Tar { get; set; }

    /// <summary>Without effect, like <see cref="FilterRoleInfo"/>: <see cref="Tar"/> alone says who it is.</summary>
    public string? SelRoleTag { get; set; }

    public string? FilterRoleInfo { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (BattleConvertor.GetRoleInstance(battle, cast, Tar) is not { } other || other == role)
            return;
        (role.Transform.PositionVec3, other.Transform.PositionVec3) = (other.Transform.PositionVec3, role.Transform.PositionVec3);
        role.Movement.SyncPositionToPlugin();
        other.Movement.SyncPositionToPlugin();
    }
}

namespace K7.BattleSystem;

/// <summary>Changes a card of the role.</summary>
public abstract class RoleCardCmd : SkillCmd
{
    /// <summary>1 its entry, 2 its ultimate, 3 its dart.</summary>
    public int Type { get; set; }
    public string? Val { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (Type is < 1 or > 3)
            return;
        var cards = role.Team.CardSystem;
        if ((cards.DartCardPool.Find(IsMeant) ?? cards.CardPool.Find(IsMeant)) is { } card)
            Change(role, card, Int(Val));

        bool IsMeant(BattleCardInstanceBase card) => card.BindRole == role && (int)card.Type == Type;
    }

    protected abstract void Change(BattleRoleInstance role, BattleCardInstanceBase card, int by);
}

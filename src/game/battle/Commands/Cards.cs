/*
 * Script commands that change the cost, cooldown or place of a team's cards, or its rage. They
 * reach the cards through the role's team, so they affect the side of the role given, whoever cast
 * them. RoleCardCmd finds one card of the role and CostCmd walks a set of cards; their subclasses
 * supply just the change or the set. The other commands work on the card system or the rage
 * directly.
 */
namespace K7.BattleSystem;

/// <summary>Changes a card of the role.</summary>
public abstract class RoleCardCmd : SkillCmd
{
    /// <summary>1 its entry, 2 its ultimate, 3 its dart.</summary>
    public int Type { get; set; }
    public string? Val { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        // Other numbers are ignored without an error, so a script with a wrong Type has no effect.
        if (Type is < 1 or > 3)
            return;
        var cards = role.Team.CardSystem;
        // Darts are searched first, and only the first match is changed. Type is compared with the
        // number of the card's BattleCardType, so these numbers must stay in step with that enum.
        if ((cards.DartCardPool.Find(IsMeant) ?? cards.CardPool.Find(IsMeant)) is { } card)
            Change(role, card, Int(Val));

        bool IsMeant(BattleCardInstanceBase card) => card.BindRole == role && (int)card.Type == Type;
    }

    protected abstract void Change(BattleRoleInstance role, BattleCardInstanceBase card, int by);
}

[KXSkillCmd("add_role_card_cd")]
public sealed class AddRoleCardCooldown : RoleCardCmd
{
    /// <summary>
    /// A negative value shortens the wait but stops at 0: 3 seconds left and -5 gives 0, not -2.
    /// </summary>
    protected override void Change(BattleRoleInstance role, BattleCardInstanceBase card, int by) => card.CDTimer = MathF.Max(0, card.CDTimer + by);
}

[KXSkillCmd("add_role_card_cost")]
public sealed class AddRoleCardCost : RoleCardCmd
{
    protected override void Change(BattleRoleInstance role, BattleCardInstanceBase card, int by) => card.Cost += by;
}

/// <summary>From the next time on, for the rest of the battle.</summary>
[KXSkillCmd("add_role_card_cost_forever")]
public sealed class AddRoleCardCostForever : RoleCardCmd
{
    protected override void Change(BattleRoleInstance role, BattleCardInstanceBase card, int by)
    {
        // The sum is kept as text on the role, under a key of its own for each Type, such as
        // "CMD__COST_ADD_NUQI2" for the ultimate. Changing the key's form would cut off whatever
        // reads it.
        var (flags, key) = (role.Stat.BattleFlagDic, "CMD__COST_ADD_NUQI" + Type.Text());
        // A missing entry counts as 0, and calls add up: 1 and then 2 leaves "3". The present
        // card's Cost isn't touched.
        flags[key] = (Int(flags.GetValueOrDefault(key, "0")) + by).Text();
    }
}

/// <summary>Changes what cards cost: 0 makes them free, anything else is added.</summary>
public abstract class CostCmd : SkillCmd
{
    public string? CostStr { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var by = Int(CostStr);
        // With "-1" a card of cost 3 falls to 2; with "0" it becomes free whatever it cost before.
        foreach (var card in Cards(role.Team.CardSystem))
            card.Cost = by == 0 ? 0 : card.Cost + by;
    }

    protected abstract IEnumerable<BattleCardInstanceBase> Cards(BattleTeamCardSystem cards);
}

[KXSkillCmd("set_handpile_cost")]
public sealed class SetHandPileCost : CostCmd
{
    protected override IEnumerable<BattleCardInstanceBase> Cards(BattleTeamCardSystem cards) => cards.HandPile;
}

[KXSkillCmd("set_next_card_cost")]
public sealed class SetNextCardCost : CostCmd
{
    /// <summary>
    /// The next card is the last in the hand; with an empty hand there is nothing to change.
    /// </summary>
    protected override IEnumerable<BattleCardInstanceBase> Cards(BattleTeamCardSystem cards) => cards.HandPile.TakeLast(1);
}

[KXSkillCmd("set_sub_cost")]
public sealed class SetSubCost : CostCmd
{
    /// <summary>
    /// It is the dart hand whose cost changes here, not the entry cards.
    /// </summary>
    protected override IEnumerable<BattleCardInstanceBase> Cards(BattleTeamCardSystem cards) => cards.DartHandPile;
}

/// <summary>All but the one that was just played.</summary>
[KXSkillCmd("add_all_card_cd")]
public sealed class AddAllCardCoolDown : SkillCmd
{
    public string? Val { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var (cards, by) = (role.Team.CardSystem, Int(Val));
        foreach (var card in cards.CardPool)
        {
            // The exception spares the cooldown of the card whose own command this may be.
            if (card != cards.LastCard)
                card.CDTimer = MathF.Max(0, card.CDTimer + by);
        }
    }
}

/// <summary>Does nothing: darts are handed out nowhere yet.</summary>
[KXSkillCmd("add_dart_card")]
public sealed class AddDartCard : SkillCmd
{
    public string? SkillKey { get; set; }
    public string? Count { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) { }
}

[KXSkillCmd("add_last_function_card_cd")]
public sealed class AddLastFunctionCardCoolDown : SkillCmd
{
    public string? Val { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        // Nothing happens until the team has a last skill card; after that its cooldown changes
        // with the same floor of 0.
        if (role.Team.CardSystem.LastFuncCard is { } card)
            card.CDTimer = MathF.Max(0, card.CDTimer + Int(Val));
    }
}

/// <summary>Gives the role's team rage, or takes some.</summary>
[KXSkillCmd("add_nuqi")]
public sealed class AddNuqi : SkillCmd
{
    public string? AddPower { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Team.NuqiSystem.CurNuqi += Int(AddPower);
}

/// <summary>The role's ultimate takes the place of the last card in the hand, which is drawn next.</summary>
[KXSkillCmd("add_roleaoyi_to_handpile")]
public sealed class AddRoleAoYiToHandPile : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var cards = role.Team.CardSystem;
        // Runs before the search and also when no swap follows, so even a call that finds no
        // ultimate may leave the piles changed.
        cards.ShuffleCard();
        // Both cards are secured before either pile is touched, so a missing ultimate or an empty
        // hand can't leave half a swap.
        if (BattleCardInstanceUtility.FindRoleCard(cards.DrawPile, role) is not { } ultimate || cards.HandPile is not [.., var last])
            return;
        cards.DrawPile.Remove(ultimate);
        cards.HandPile.Remove(last);
        // Set by hand because Insert only moves the card; for the ultimate, the state is passed to
        // Add.
        last.State = CardState.InDrawPile;
        // The displaced card goes to the front: hand A, B, C and draw pile D, U become hand A, B,
        // U and draw pile C, D. The hand keeps its size.
        cards.DrawPile.Insert(0, last);
        BattleCardInstanceUtility.Add(cards.HandPile, ultimate, CardState.OnHand);
    }
}

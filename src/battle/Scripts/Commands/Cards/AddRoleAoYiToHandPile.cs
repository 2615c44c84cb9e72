namespace K7.BattleSystem;

/// <summary>The role's ultimate takes the place of the last card in the hand, which is drawn next.</summary>
[KXSkillCmd("add_roleaoyi_to_handpile")]
public sealed class AddRoleAoYiToHandPile : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var cards = role.Team.CardSystem;
        cards.ShuffleCard();
        if (BattleCardInstanceUtility.FindRoleCard(cards.DrawPile, role) is not { } ultimate || cards.HandPile is not [.., var last])
            return;
        cards.DrawPile.Remove(ultimate);
        cards.HandPile.Remove(last);
        last.State = CardState.InDrawPile;
        cards.DrawPile.Insert(0, last);
        BattleCardInstanceUtility.Add(cards.HandPile, ultimate, CardState.OnHand);
    }
}

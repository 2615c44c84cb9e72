/*
 * Creates cards, enters them in CardList and hands them to the card system of their team. Skill
 * cards are shuffled into the deck, while ultimates are only put at its end. A hero's sub card
 * goes straight into his place in DartHandPile. Dart cards go only into DartCardPool, from where
 * the card system swaps them into that place.
 */
namespace K7.BattleSystem;

/// <summary>Makes the cards of a battle.</summary>
public sealed class BattleCardHelper(BattleInstance battle) : BattleSystemBase(battle)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleCardHelper");

    /// <summary>All of them, wherever they are now.</summary>
    public List<BattleCardInstanceBase> CardList { get; } = [];

    public FuncCardInstance? CreateFuncCard(ClientCardInfo cardInfo, BattleTeamInstance team) =>
        CreateFuncCard(cardInfo.CardKey ?? "", cardInfo.Level, team);

    /// <summary>Shuffles a skill card into the team's deck; null when there is no such card.</summary>
    public FuncCardInstance? CreateFuncCard(string cardKey, int level, BattleTeamInstance team)
    {
        // With an unknown key nothing has been added anywhere yet, so the caller only has to deal
        // with null.
        if (BattleAssetLoader.Get<CardAsset>(cardKey) is not { } asset)
        {
            logger.Error("战斗卡牌{0}没有战斗资源", cardKey);
            return null;
        }
        var card = new FuncCardInstance(_battle, team, level, asset);
        team.CardSystem.AddCard(card);
        CardList.Add(card);
        return card;
    }

    public void DestroyFuncCard(string cardKey, BattleTeamInstance team)
    {
        // FindAll returns a list of its own, so the loop doesn't depend on the pile staying as it
        // is. Only cards in hand are matched.
        foreach (var card in team.CardSystem.HandPile.FindAll(card => card.BindKey == cardKey))
        {
            team.CardSystem.RemoveCard(card);
            CardList.Remove(card);
        }
    }

    public void CreateRoleCard(BattleRoleInstance role)
    {
        CreateAoyiCard(role);
        CreateRoleSubCard(role);
    }

    /// <summary>One for each ultimate, into the deck.</summary>
    public void CreateAoyiCard(BattleRoleInstance role)
    {
        // A role without ultimates gets no card.
        foreach (var skill in role.Skill.Aoyi)
        {
            var card = new AoyiCardInstance(_battle, role, skill);
            role.Team.CardSystem.CardPool.Add(card);
            // Stays at the bottom of the deck until something shuffles it.
            BattleCardInstanceUtility.Add(role.Team.CardSystem.DrawPile, card, CardState.InDrawPile);
            CardList.Add(card);
        }
    }

    public void CreateRoleSubCard(BattleRoleInstance role)
    {
        var card = new RoleSubCardInstance(_battle, role);
        role.Team.CardSystem.DartCardPool.Add(card);
        // This creates the hero's place. Later swaps only replace what is in it, so without this
        // step a dart card could never come up, and a second call would give him two places.
        BattleCardInstanceUtility.Add(role.Team.CardSystem.DartHandPile, card, CardState.OnHand);
        CardList.Add(card);
    }

    /// <summary>
    /// Takes the cards out of the pools and the cost pile too; nothing is left to be swapped in or
    /// reshuffled.
    /// </summary>
    public void DeleteRoleCard(BattleTeamInstance team, string key) => team.CardSystem.DeleteAllCardByKey(key);

    public void CreateDartCard(BattleRoleInstance role) => AddToPool(new(_battle, role, role.Skill.DartSkill));

    /// <summary>A skill that isn't the role's own, for so many more times than the skill says.</summary>
    public void CreateExtraDartCard(BattleRoleInstance role, string skillKey, int cardLevel, int count)
    {
        var skill = new BattleSkillInstance(_battle, role, BattleAssetLoader.Get<SkillAsset>(skillKey), cardLevel);
        var card = new DartCardInstance(_battle, role, skill, isExtra: true);
        // Added to the uses the card already has, not set in their stead.
        card.UsageCount += count;
        AddToPool(card);
        _battle.View.SyncTeamsAndCards();
    }

    /// <summary>More uses of the role's dart card, if it has one.</summary>
    public void AddDartCard(BattleRoleInstance role, int count)
    {
        // Searches the pool and not the places, so the uses also arrive while the sub card holds
        // the hero's place.
        if (role.Team.CardSystem.DartCardPool.Find(card => card.BindKey == role.Key && card.Type == BattleCardType.RoleDartCard) is not { } card)
        {
            logger.Error("{0}没有身法卡", role.Key);
            return;
        }
        card.UsageCount += count;
        _battle.View.SyncTeamsAndCards();
    }

    /// <summary>
    /// The card isn't playable yet: DartHandPile is left alone.
    /// </summary>
    private void AddToPool(DartCardInstance card)
    {
        card.BindTeam.CardSystem.DartCardPool.Add(card);
        CardList.Add(card);
    }
}

/*
 * Moves a team's cards around: DrawPile to HandPile, by PlayCard to ExecutingPile, and after the
 * effect to DiscardPile, which refills the deck when it is empty, or to CostPile. The pools keep a
 * second reference to cards, whichever pile they are in. OnUpdate drives it all once InitSystem
 * has run: it draws, updates the cards, and lets the AI choose. Cards call back into PlayCard when
 * they are paid and into PutAway when they take effect, so piles change while they are being
 * updated.
 */
namespace K7.BattleSystem;

/// <summary>
/// A team's deck: cards are drawn, played, take effect, are discarded and come back. Beside the hand there is one place for
/// each hero, which holds the card that brings him onto the field.
/// </summary>
public sealed class BattleTeamCardSystem(BattleInstance battle, BattleTeamInstance team) : BattleTeamSystemBase(battle, team)
{
    // What its cards offer while nobody plays them by hand.
    private readonly List<(BattleCardInstanceBase Card, int Score, BattleCastContext Cast)> bids = [];
    /// <summary>
    /// Starts at 0, so the first choice comes as soon as AIStartTime has passed.
    /// </summary>
    private float aiThinkingTimer;
    /// <summary>
    /// Until it is set OnUpdate does nothing, though cards can already be added.
    /// </summary>
    private bool isInited;

    /// <summary>All skill cards and ultimates.</summary>
    public List<BattleCardInstanceBase> CardPool { get; } = [];

    /// <summary>The first is the next.</summary>
    public List<BattleCardInstanceBase> DrawPile { get; } = [];
    public List<BattleCardInstanceBase> HandPile { get; } = [];

    /// <summary>Paid, and not yet in effect.</summary>
    public List<BattleCardInstanceBase> ExecutingPile { get; } = [];
    public List<BattleCardInstanceBase> DiscardPile { get; } = [];

    /// <summary>Gone for good.</summary>
    public List<BattleCardInstanceBase> CostPile { get; } = [];

    /// <summary>All cards for the places of the heroes.</summary>
    public List<BattleCardInstanceBase> DartCardPool { get; } = [];
    /// <summary>
    /// A card played from here keeps its place and is in ExecutingPile at the same time.
    /// </summary>
    public List<BattleCardInstanceBase> DartHandPile { get; } = [];

    // What was played last.
    public FuncCardInstance? LastFuncCard { get; private set; }
    public AoyiCardInstance? LastAoyiCard { get; private set; }
    public BattleCardInstanceBase? LastCard { get; private set; }

    /// <summary>Casts what belongs to no role. Nobody sees it.</summary>
    public BattleRoleInstance VirtualCaster { get; private set; } = null!;

    private List<BattleCardInstanceBase>[] Piles =>
        [CardPool, DrawPile, HandPile, ExecutingPile, DiscardPile, CostPile, DartCardPool, DartHandPile];

    public void InitSystem()
    {
        CreateVirtualCaster();
        isInited = true;
    }

    public void CreateVirtualCaster()
    {
        // Makes a second call harmless, whether it comes from InitSystem or from outside.
        if (VirtualCaster is not null)
            return;
        VirtualCaster = BattleRoleInstance.Create(_battle, _team, $"VirtualCaster_{_team.Id}", 1, false, null, false);
        (VirtualCaster.Stat.RoleState, VirtualCaster.Stat.IsSummon) = (BattleRoleState.IsVirtual, true);
    }

    /// <summary>
    /// Counts neither the places of the heroes nor cards waiting for their effect, so playing a
    /// card from the hand makes room at once.
    /// </summary>
    public bool IsFullHandCard() => HandPile.Count >= BattleSettings.MaxHandCard;

    public void OnUpdate(float dt)
    {
        if (!isInited)
            return;
        // At most one card is drawn in each pass.
        if (!IsFullHandCard())
            DrawCard();
        UpdateAll(HandPile, dt);
        UpdateAll(ExecutingPile, dt);
        // Cooldowns go on among the discarded cards. Those in DrawPile get no update, so theirs
        // stand still.
        UpdateAll(DiscardPile, dt);
        for (var i = 0; i < DartHandPile.Count; i++)
        {
            // A played hero card is in both lists; without this check its delay and cooldown would
            // run at double speed.
            if (!ExecutingPile.Contains(DartHandPile[i]))
                DartHandPile[i].OnUpdate(dt);
        }
        // Comes last, so the delay of a card chosen here starts to count in the next pass.
        UpdateAI(dt);
    }

    /// <summary>
    /// Doesn't look at what is in hand already, so it is meant for an empty one.
    /// </summary>
    public void FirstDrawCard()
    {
        for (var i = 0; i < BattleSettings.MaxHandCard; i++)
            DrawCard();
    }

    public void DrawCard()
    {
        if (DrawPile.Count == 0)
            ShuffleCard();
        // Still empty after the reshuffle when nothing had been discarded; then no card is drawn.
        if (DrawPile is not [var card, ..])
            return;
        BattleLogger.CardInfo(DateTime.Now, "Team{0}抽到了《{1}》", _team.Id, card.BindKey);
        DrawPile.RemoveAt(0);
        // Cards in the deck aren't refreshed when their role changes, so the name is brought up to
        // date here.
        card.RefreshCard();
        BattleCardInstanceUtility.Add(HandPile, card, CardState.OnHand);
    }

    /// <summary>What was discarded goes back into the deck.</summary>
    public void ShuffleCard()
    {
        if (DiscardPile.Count == 0)
            return;
        BattleLogger.CardInfo(DateTime.Now, "Team{0}的抽牌堆已空，重新洗牌", _team.Id);
        // Must come before Clear, which would leave nothing to copy.
        BattleCardInstanceUtility.AddRange(DrawPile, DiscardPile, CardState.InDrawPile);
        DiscardPile.Clear();
        Shuffle();
    }

    /// <summary>Shuffles a new card into the deck.</summary>
    public void AddCard(BattleCardInstanceBase card)
    {
        CardPool.Add(card);
        BattleCardInstanceUtility.Add(DrawPile, card, CardState.InDrawPile);
        // The order of the whole deck changes, not just the place of the new card.
        Shuffle();
    }

    public void RemoveCard(BattleCardInstanceBase card)
    {
        CardPool.Remove(card);
        BattleCardInstanceUtility.Add(CostPile, card, CardState.Cost);
    }

    /// <summary>
    /// The cards vanish without going to CostPile, and their State stays what it was.
    /// </summary>
    public void DeleteAllCardByKey(string key)
    {
        foreach (var pile in Piles)
            pile.RemoveAll(card => card.BindKey == key);
    }

    /// <summary>
    /// Looks in the hand first, then in the places of the heroes. Both parts of the result are null
    /// when the id is in neither.
    /// </summary>
    public (BattleCardInstanceBase? Card, List<BattleCardInstanceBase>? Pile) GetCardFromHandPile(int cardId) =>
        HandPile.Find(card => card.Id == cardId) is { } inHand ? (inHand, HandPile)
        : DartHandPile.Find(card => card.Id == cardId) is { } ofHero ? (ofHero, DartHandPile)
        : default;

    /// <summary>Pays for a card and lets it wait for its effect.</summary>
    public void PlayCard(BattleCardInstanceBase card)
    {
        // Rage and cooldown aren't checked here; TryPlay does that before it calls.
        BattleLogger.CardInfo(DateTime.Now, "Team{0}打出《{1}》，将于{2}秒后发动效果", _team.Id, card.BindKey, card.DelayDuration);
        _battle.View.Log(_team, "<color={0}>{1}</color>打出《{2}》，将于{3}秒后发动效果！", card.BindKey, card.DelayDuration);
        BattleLogger.GameInfo("{0}打出《{1}》", _team.Id == 0 ? "左方" : "右方", card.ShowName);
        // Does nothing for a card from a hero's place.
        HandPile.Remove(card);
        LastCard = card;
        // A card of another kind leaves the last ultimate as it was, and likewise the last skill
        // card below.
        LastAoyiCard = card as AoyiCardInstance ?? LastAoyiCard;
        LastFuncCard = card as FuncCardInstance ?? LastFuncCard;
        BattleCardInstanceUtility.Add(ExecutingPile, card, CardState.InExecutingQueue);
        // Has to come before ResetCost: a card lowered from 4 to 2 costs 2 now and goes back to 4
        // for the next time.
        _team.NuqiSystem.CurNuqi -= card.Cost;
        card.ResetDelayTimer();
        // The cooldown runs from the payment, not from the effect.
        card.ResetCDTimer();
        card.ResetCost(-1);
        // The played card has left the hand by now, so it can't make itself cheaper.
        CheapenOthers(card);
    }

    /// <summary>After its effect: to be drawn again, or not.</summary>
    internal void PutAway(BattleCardInstanceBase card)
    {
        if (card.IsCostAfterExecuted)
            CostCard(card);
        else
            DiscardCard(card);
    }

    public void DiscardCard(BattleCardInstanceBase card)
    {
        BattleLogger.CardInfo(DateTime.Now, "Team{0}的《{1}》进入弃牌堆", _team.Id, card.BindKey);
        ExecutingPile.Remove(card);
        BattleCardInstanceUtility.Add(DiscardPile, card, CardState.Discard);
    }

    public void CostCard(BattleCardInstanceBase card)
    {
        BattleLogger.CardInfo(DateTime.Now, "Team{0}消耗卡牌《{1}》", _team.Id, card.BindKey);
        ExecutingPile.Remove(card);
        // It remains in CardPool, but reshuffling takes cards only from DiscardPile, so it doesn't
        // come back.
        BattleCardInstanceUtility.Add(CostPile, card, CardState.Cost);
    }

    /// <summary>What a card says about others that are played: "奥义减费#2" makes it 2 cheaper with each ultimate.</summary>
    private void CheapenOthers(BattleCardInstanceBase played)
    {
        var word = played.Type switch
        {
            BattleCardType.RoleAoyiCard => "奥义减费",
            BattleCardType.RoleSubCard => "登场减费",
            BattleCardType.FuncCard => "技能减费",
            _ => null,
        };
        // A missing flag counts as 0.
        var reset = _team.battleFlags.GetValueOrDefault("CMD__CARD_RESET_COST");
        foreach (var card in HandPile)
        {
            // A card of cost 5 with "奥义减费#2" drops to 3 when an ultimate is played, and Cost never
            // falls below 0. Discounts add up until the card is played itself. The entry needs its
            // # and number, or the index throws.
            if (word is not null && card.Feature.Contains(word))
                card.Cost -= BattleNumbers.Int(card.Feature.Split(',').First(entry => entry.Contains(word)).Split('#')[1]);
            // Comes after the discount and therefore overrides the one just given.
            if (reset > 1)
                card.ResetCost(-1);
        }
        // The flag is spent on a single played card, even when its value was too low to reset
        // costs.
        if (reset > 0)
            _team.battleFlags["CMD__CARD_RESET_COST"] = 0;
        // The orb is asked only for skill cards and ultimates, so hero cards don't count towards
        // it. Cards that are free already are left out of the draw.
        if (played.Type is BattleCardType.FuncCard or BattleCardType.RoleAoyiCard && CheapensByOrb()
            && BattleTools.GetRandomElement(HandPile.FindAll(static card => card.Cost > 0), _battle.Random) is { } lucky)
            lucky.Cost--;
    }

    /// <summary>With an orb of the team, one of so many cards makes another one cheaper.</summary>
    private bool CheapensByOrb()
    {
        const string Orb = "同调珠素雪";
        // Without a bonus from the orb CountsTo isn't called.
        return _team.Bonus(Orb) is > 0 and var enough && _team.CountsTo(enough, Orb);
    }

    /// <summary>
    /// The span covers the list's own storage, so the deck is reordered in place. The chance comes
    /// from the battle's own Random.
    /// </summary>
    private void Shuffle() => _battle.Random.Shuffle(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(DrawPile));

    /// <summary>
    /// An index is used because OnUpdate may take the card out of the pile, which would break a
    /// foreach. If A leaves [A, B] at index 0, B moves to 0, and the index stays so that B isn't
    /// skipped.
    /// </summary>
    private static void UpdateAll(List<BattleCardInstanceBase> pile, float dt)
    {
        for (var i = 0; i < pile.Count;)
        {
            var card = pile[i];
            card.OnUpdate(dt);
            // One that took effect has left the pile.
            if (i < pile.Count && pile[i] == card)
                i++;
        }
    }

    public void RefreshRoleCard(BattleRoleInstance role)
    {
        // Only cards in hand and in the places need it; one in the deck is refreshed when it is
        // drawn.
        BattleCardInstanceUtility.FindRoleCard(HandPile, role)?.RefreshCard();
        BattleCardInstanceUtility.FindRoleSubCard(DartHandPile, role)?.RefreshCard();
        BattleCardInstanceUtility.FindRoleDartCard(DartHandPile, role)?.RefreshCard();
    }

    /// <summary>The hero is gone for good, and his cards with him.</summary>
    public void ForceCostRoleCard(BattleRoleInstance role)
    {
        BattleLogger.CardInfo(DateTime.Now, "Team{0}的{1}阵亡，消耗卡牌《{2}》", _team.Id, role.Key, role.Key);
        // The pools aren't touched, but since his place is emptied, no swap can bring a card of
        // his back.
        foreach (var pile in (List<BattleCardInstanceBase>[])[HandPile, ExecutingPile, DrawPile, DiscardPile, DartHandPile])
            BattleCardInstanceUtility.MovetoCostPile(pile, role, CostPile);
    }

    // A hero's place holds one card at a time.

    public void DartCardToRoleSubCard(BattleRoleInstance role)
    {
        // Either dart card, his own or an extra one, gives way. The swap happens inside the
        // condition, and only when the pool has a sub card.
        if (BattleCardInstanceUtility.FindRoleSubCard(DartCardPool, role) is not { } entry || !Swap(card => card is DartCardInstance, role, entry))
            return;
        // Comes after the swap, as the sub card is looked up in DartHandPile and wasn't there
        // before.
        RefreshRoleCard(role);
        entry.ResetCDTimer();
    }

    public void RoleSubCardToDartCard(RoleSubCardInstance roleSubCard)
    {
        // Takes the first dart card of the role in the pool, extra or not.
        if (roleSubCard.BindRole is { Stat.IsDead: false } role && BattleCardInstanceUtility.FindRoleDartCard(DartCardPool, role) is { } dart)
            Swap(card => card == roleSubCard, role, dart);
    }

    public void ExtraDartCardToDartCard(BattleRoleInstance role) => SwapDart(role, toExtra: false);

    public void DartCardToExtraDartCard(BattleRoleInstance role) => SwapDart(role, toExtra: true);

    /// <summary>One use less.</summary>
    public void CostMovementCard(DartCardInstance dartCard)
    {
        dartCard.UsageCount--;
        // Changes only the State; the card stays in its piles.
        dartCard.State = dartCard.UsageCount > 0 ? CardState.OnHand : CardState.Discard;
    }

    private void SwapDart(BattleRoleInstance role, bool toExtra)
    {
        // Takes one of the wanted kind from the pool and puts it where one of the other kind lies.
        // If the place holds the sub card, nothing happens.
        if (!role.Stat.IsDead && DartCardPool.Find(card => card is DartCardInstance dart && dart.IsExtra == toExtra && dart.BindRole == role) is { } other)
            Swap(card => card is DartCardInstance dart && dart.IsExtra != toExtra, role, other);
    }

    private bool Swap(Predicate<BattleCardInstanceBase> isMeant, BattleRoleInstance role, BattleCardInstanceBase by)
    {
        var place = DartHandPile.FindIndex(card => card.BindRole == role && isMeant(card));
        // The hero has no place, or it holds a card of another kind.
        if (place < 0)
            return false;
        DartHandPile[place] = by;
        return true;
    }

    /// <summary>Without a player, every card says how much it wants to be played, and one of them is drawn.</summary>
    private void UpdateAI(float dt)
    {
        if (!_team.IsAI || _battle.BattleTime <= BattleSettings.AIStartTime)
            return;
        if (aiThinkingTimer > 0)
        {
            aiThinkingTimer -= dt;
            return;
        }
        // Set before the choice, so the full wait follows even when no card bids or the chosen one
        // can't be paid.
        aiThinkingTimer = BattleSettings.AIThinkDuration;
        bids.Clear();
        var total = Ask(DartHandPile) + Ask(HandPile);
        // Weighted by score: with bids of 30 and 50, a draw of 30 still takes the first card,
        // while 45 leaves 15 and takes the second.
        var draw = BattleTools.GetRandomInt(0, total, _battle.Random);
        foreach (var (card, score, cast) in bids)
        {
            if (score < draw)
            {
                draw -= score;
                continue;
            }
            card.TryPlay(cast);
            return;
        }
    }

    private int Ask(List<BattleCardInstanceBase> pile)
    {
        var total = 0;
        foreach (var card in pile)
        {
            // Cards that answer 0 don't enter the draw.
            if (card.AiThinking(out var cast) is not (> 0 and var score))
                continue;
            bids.Add((card, score, cast));
            total += score;
        }
        return total;
    }
}

namespace RV58.Roguelike;

/// <summary>Who travels along and what they can do: all cards of a journey with their levels, and the team among them.</summary>
public static class RoguelikeCards
{
    /// <summary>The two kinds of cards.</summary>
    public const int Role = 1, Skill = 2;

    /// <summary>How many heroes and how many skills a team has at most.</summary>
    public const int TeamSize = 4;

    /// <summary>What the key of each card ends with that fights on a journey.</summary>
    public const string Suffix = "PVE";

    extension(IRoguelikeRun journey)
    {
        public Dictionary<string, int> GetRoleCards() => journey.Run.RoleCards;
        public Dictionary<string, int> GetSkillCards() => journey.Run.SkillCards;
        public List<string> GetCurrentRoleCards() => journey.Run.CurRoleCards;
        public List<string> GetCurrentSkillCards() => journey.Run.CurSkillCards;

        public bool HasRoleCard(string key) => journey.Run.RoleCards.ContainsKey(key);
        public bool HasSkillCard(string key) => journey.Run.SkillCards.ContainsKey(key);

        /// <summary>0 for a card that the journey doesn't have.</summary>
        public int GetCardLevel(string key) => journey.Run.RoleCards.TryGetValue(key, out var level) ? level : journey.Run.SkillCards.GetValueOrDefault(key);

        /// <summary>The card's level, or 0. Should a hero and a skill share their key, the skill's.</summary>
        public int GetCardLv(string key) => journey.Run.SkillCards.TryGetValue(key, out var level) ? level : journey.Run.RoleCards.GetValueOrDefault(key);

        public bool IsCardInCurTeam(string cardKey) => journey.Run.CurRoleCards.Contains(cardKey) || journey.Run.CurSkillCards.Contains(cardKey);

        /// <summary>True when there is no place left, whatever the name says.</summary>
        public bool IsCardCanAddToTeam(int type) => journey.Team(type).Count >= TeamSize;

        /// <summary>Whoever calls this has asked whether there is a place.</summary>
        public void AddCardToCurTeam(string cardKey, int type)
        {
            if (!journey.IsCardInCurTeam(cardKey))
                journey.Team(type).Add(cardKey);
        }

        public void RemoveCardFromCurTeam(string cardKey)
        {
            if (!journey.Run.CurRoleCards.Remove(cardKey))
                journey.Run.CurSkillCards.Remove(cardKey);
        }

        /// <summary>Somebody joins, or gets better by so many levels.</summary>
        public void AddRoleCard(string cardKey, int level) => journey.Take(Role, cardKey, journey.Run.RoleCards.GetValueOrDefault(cardKey) + level);

        /// <summary>A skill is learned, or gets better by so many levels.</summary>
        public void AddCard(string cardKey, int level) => journey.Take(Skill, cardKey, journey.Run.SkillCards.GetValueOrDefault(cardKey) + level);

        /// <summary>The card that the player brings along from the valley; there it has another key.</summary>
        public void Bring(string key, int level)
        {
            if (!key.Contains(Suffix, StringComparison.Ordinal))
                key += Suffix;
            journey.Take(BattleAssetLoader.Has<CardAsset>(key) ? Skill : Role, key, level);
        }

        /// <summary>Whoever was taken out of the game, or came with a mod that is gone, can neither fight nor be shown.</summary>
        public void LeaveLostCards()
        {
            var run = journey.Run;
            foreach (var key in run.RoleCards.Keys.Where(static key => ConfigTable.Get<BattleRoleBean>(key) is null || !BattleAssetLoader.Has<RoleAsset>(key)).ToList())
            {
                run.RoleCards.Remove(key);
                run.RoleCardHp.Remove(key);
                run.CurRoleCards.Remove(key);
            }
            foreach (var key in run.SkillCards.Keys.Where(static key => !BattleAssetLoader.Has<CardAsset>(key)).ToList())
            {
                run.SkillCards.Remove(key);
                run.CurSkillCards.Remove(key);
            }
        }

        public void LevelUpCard(string cardKey, int levels)
        {
            var cards = journey.HasRoleCard(cardKey) ? journey.Run.RoleCards : journey.Run.SkillCards;
            if (cards.TryGetValue(cardKey, out var level))
                cards[cardKey] = level + levels;
            else
                journey.Complain($"行侠中没有卡牌{cardKey}");
        }

        // What isn't along stays as it is.

        public void SetRoleLv(string roleKey, string level) => Change(journey.Run.RoleCards, roleKey, _ => RunText.Int(level));
        public void AddRoleLv(string roleKey, string levels) => Change(journey.Run.RoleCards, roleKey, level => level + RunText.Int(levels));
        public void AddCardLv(string cardKey, string levels) => Change(journey.Run.SkillCards, cardKey, level => level + RunText.Int(levels));

        private List<string> Team(int type) => type == Role ? journey.Run.CurRoleCards : journey.Run.CurSkillCards;

        private void Take(int type, string key, int level)
        {
            (type == Role ? journey.Run.RoleCards : journey.Run.SkillCards)[key] = level;
            if (!journey.IsCardCanAddToTeam(type))
                journey.AddCardToCurTeam(key, type);
        }
    }

    private static void Change(Dictionary<string, int> cards, string key, Func<int, int> change)
    {
        if (cards.TryGetValue(key, out var level))
            cards[key] = change(level);
    }
}

namespace RV58.Roguelike;

/// <summary>What is carried along: money, health, things and treasures.</summary>
public static class RoguelikePurse
{
    /// <summary>Stands in the tag of what works at once and isn't carried on.</summary>
    private const string NotCarried = "not_item";

    extension(IRoguelikeRun journey)
    {
        public int GetMoney() => journey.Run.CurMoney;
        public int GetHealth() => journey.Run.CurHealth;
        public int GetMaxHealth() => journey.Run.MaxHealth;
        public int GetCandidateCardCountDelta() => journey.Run.CandidateCardCountDeltaValue;
        public int GetRoleEnhancePoint() => journey.Run.RoleEnhancePoint;
        public int ChangeInitialAngerDeltaValue(int delta) => journey.Run.InitialAngerDeltaValue += delta;

        /// <summary>Who is in debt already can't spend. Everybody can earn.</summary>
        public bool TryChangeMoney(int delta) => TryChange(ref journey.Run.CurMoney, delta);

        /// <inheritdoc cref="TryChangeMoney"/>
        public bool TryChangeHp(int delta) => TryChange(ref journey.Run.CurHealth, delta);

        public void AddMoney(string money) => journey.Run.CurMoney += RunText.Int(money);

        public RoguelikeItemInstance? GetItemInstance(string itemKey) => journey.Run.Items.Find(item => item.Key == itemKey);
        public bool HasBuyItem(string key) => journey.GetItemInstance(key) is not null;
        public bool HasTreasure(string key) => journey.Run.Treasures.Contains(key);

        /// <summary>A second one makes the first better; what the first says and does stays.</summary>
        public void AddItem(RoguelikeItemInstance item)
        {
            if (journey.GetItemInstance(item.Key!) is { } held)
                held.Level++;
            else
                journey.Run.Items.Add(item);
        }

        public void AddBuyItemLog(RoguelikeItemInstance item)
        {
            if (item.GetBean()?.tag?.Contains(NotCarried, StringComparison.Ordinal) != true)
                journey.AddItem(item);
        }

        /// <summary>A treasure with all that it does.</summary>
        public void AddTreasure(RoguelikeTreasureBean treasure)
        {
            journey.Run.Treasures.Add(treasure.key!);
            journey.AddTriggers(treasure.trigger);
        }

        /// <summary>One that the journey hasn't found yet; null when there is none.</summary>
        /// <param name="tag">Empty for any.</param>
        public RoguelikeTreasureBean? DrawTreasure(string? tag) => ToolsShared.GetRandomElement(
            ConfigTable.GetAll<RoguelikeTreasureBean>().Where(row => (string.IsNullOrEmpty(tag) || row.tag == tag) && !journey.HasTreasure(row.key!)), journey.Dice);
    }

    private static bool TryChange(ref int have, int delta)
    {
        if (have < 0 && delta < 0)
            return false;
        have += delta;
        return true;
    }
}

namespace RV58.Roguelike;

/// <summary>
/// When something is offered: <c>role:qi_yePVE</c>, a line for each thing that has to be so. Unknown kinds of lines hold.
/// </summary>
public static class RoguelikeConditions
{
    /// <summary>The kind of line that only chance decides.</summary>
    internal const string Chance = "probability";

    extension(IRoguelikeRun journey)
    {
        public bool IsConditionTrue(string? conditions) => string.IsNullOrEmpty(conditions) || conditions.Split('\n').All(journey.Holds);

        /// <summary>Whether a thing may still be offered: it exists, isn't held at its highest level, and its own condition holds.</summary>
        public bool IsItemAvailable(string itemKey) =>
            ConfigTable.Get<RoguelikeShopItemBean>(itemKey) is { } row
            && !(journey.GetItemInstance(itemKey) is { } held && held.Level >= RunText.Int(row.level!))
            && journey.IsConditionTrue(row.condition);

        public bool Judge_HaveItem(string key) => journey.HasRoleCard(key) || journey.HasSkillCard(key) || journey.HasBuyItem(key);
        public bool Judge_Probability(float p) => ToolsShared.GetRandom(0, 1, journey.Dice) < p;

        /// <summary>"huichunPVE#5": the skill isn't known, or not yet that well.</summary>
        public bool SkillLv(string value)
        {
            var (key, level) = RunText.Parameter(value);
            return !journey.Run.SkillCards.TryGetValue(key, out var known) || known < RunText.Int(level);
        }

        /// <summary>"qi_yePVE#2": fewer than two of the great gifts for this hero.</summary>
        public bool SuperEnhance(string value)
        {
            var (key, count) = RunText.Parameter(value);
            return journey.Run.Items.Count(item => item.GetBindCard() is { Length: > 0 } card && card == key
                && item.GetBean()?.tag?.Contains("super", StringComparison.Ordinal) == true) < RunText.Int(count);
        }

        private bool Holds(string line)
        {
            var parts = line.Split(':');
            var value = parts.Length > 1 ? parts[1] : "";
            try
            {
                return parts[0] switch
                {
                    "role" => journey.HasRoleCard(value),
                    "!role" => !journey.HasRoleCard(value),
                    "skill" => journey.HasSkillCard(value),
                    "!skill" => !journey.HasSkillCard(value),
                    "skillLv" => journey.SkillLv(value),
                    "item" => journey.HasBuyItem(value),
                    "have_explore_item" => journey.Judge_HaveItem(value),
                    "!have_explore_item" => !journey.Judge_HaveItem(value),
                    "superEnhance" => journey.SuperEnhance(value),
                    Chance => journey.Judge_Probability(RunText.Float(value)),
                    _ => true,
                };
            }
            catch (FormatException)
            {
                journey.Complain($"行侠条件写错了:{line}");
                return false;
            }
        }
    }
}

namespace RV58.Roguelike;

/// <summary>How a journey begins.</summary>
public static class RoguelikeStart
{
    extension(IRoguelikeRun journey)
    {
        /// <summary>Takes along who and what was chosen, and lays out the first round.</summary>
        public void SetOut(string recordKey, IEnumerable<KeyValuePair<string, int>> gameCards, IEnumerable<RoguelikeEnhancement> enhancements)
        {
            foreach (var (key, level) in gameCards)
                journey.Bring(key, level);
            foreach (var trigger in enhancements.Select(static chosen => chosen.trigger!))
            {
                journey.Run.AllEntryKeyValues[trigger.Name!] = trigger.Argvs[0];
                journey.HandleStartEvent(trigger, recordKey);
            }
            journey.RefreshEvents();
        }

        /// <summary>What the player has chosen for the start. False when it isn't for the start.</summary>
        public bool HandleStartEvent(TriggerDelegate trigger, string recordKey)
        {
            var run = journey.Run;
            var own = ConfigTable.Get<RecordBean>(recordKey)!.PresetKey();
            // The journey knows its cards by keys of their own.
            own = own.Contains(RoguelikeCards.Suffix, StringComparison.Ordinal) ? own : own + RoguelikeCards.Suffix;
            switch (trigger.Name)
            {
                // The journey notes it, and nothing asks for it yet; so it is with addSelectCandidateNum and addDefaultAnger.
                case "roleEnhancePointAdd":
                    run.RoleEnhancePoint += Amount();
                    return true;
                case "defaultCardLvUp":
                    journey.LevelUpCard(own, Amount());
                    return true;
                case "customCardLvUp":
                    foreach (var card in run.RoleCards.Keys.Concat(run.SkillCards.Keys).Where(card => card != own).ToList())
                        journey.LevelUpCard(card, Amount());
                    return true;
                case "defaultHpPercentAdd":
                    run.CurHealth = (int)(run.MaxHealth + RunText.Float(trigger.Argvs[0]) * run.MaxHealth / 100);
                    return true;
                case "addSelectCandidateNum":
                    run.CandidateCardCountDeltaValue += Amount();
                    return true;
                case "addDefaultAnger":
                    journey.ChangeInitialAngerDeltaValue(Amount());
                    return true;
                case "defaultMoney":
                    journey.TryChangeMoney(Amount());
                    return true;
                default:
                    return false;
            }

            int Amount() => RunText.Int(trigger.Argvs[0]);
        }
    }
}

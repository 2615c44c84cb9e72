namespace RV58.Roguelike;

/// <summary>
/// The rounds of a journey: which events lie on its map, and what a finished one leaves behind. A round's row names the candidates, a line
/// each: <c>qiaotou#probability:0.6</c>.
/// </summary>
public static class RoguelikeRounds
{
    private const int Places = 9;

    extension(IRoguelikeRun journey)
    {
        public int GetCurRound() => journey.Run.Round;
        public int GetMaxRound() => journey.Rounds.Length;
        public string GetCurRoundText() => $"当前回合:{journey.Run.Round}";
        public List<FakeRoguelikeEventInstance> GetMapEvents() => journey.Run.MapEvents;

        /// <summary>The last round is over.</summary>
        public bool IsAtItsEnd => journey.Run.Round > journey.Rounds.Length;

        private RoguelikeRoundInfo Row => journey.Rounds[journey.Run.Round - 1];

        public bool IsImportantRound(int round) => round >= 1 && round <= journey.Rounds.Length && journey.Rounds[round - 1].isImportant == "1";

        /// <summary>From the current one on.</summary>
        public List<RoguelikeRoundInfo> GetImportantRoundInfo() =>
            [.. journey.Rounds.Where(row => row.isImportant == "1" && RunText.Int(row.round!) >= journey.Run.Round)];

        /// <summary>Lays out the events of the current round. There is always one: a journey must go on.</summary>
        public void RefreshEvents()
        {
            if (journey.IsAtItsEnd)
                return;
            var events = journey.IsImportantRound(journey.Run.Round) ? journey.GetImportantRoundEvents() : journey.GetNormalEvents();
            if (events.Count == 0)
                events.AddRange(journey.Place(journey.Candidates, static _ => true, most: 1));
            journey.Run.MapEvents = events;
        }

        /// <summary>The one event that nobody can avoid. What else lies on the way waits for the next round.</summary>
        public List<FakeRoguelikeEventInstance> GetImportantRoundEvents() => journey.Place(journey.Candidates, journey.MayHappen, most: 1);

        /// <summary>New events, and what earlier rounds have left.</summary>
        public List<FakeRoguelikeEventInstance> GetNormalEvents()
        {
            var (row, left) = (journey.Row, journey.Run.LastMapEvents);
            var (least, most) = (Math.Clamp(row.mineventcount - left.Count, 0, row.mineventcount), Math.Clamp(row.maxeventcount - left.Count, 0, row.maxeventcount));
            // Nobody meets at once what he has just left behind.
            var done = journey.Run.ChooseHistory.LastOrDefault()?.CurEventKey;
            var candidates = journey.Candidates.FindAll(line => line.Event != done);
            if (least > 0 && candidates.Count <= least)
                return journey.Place(candidates, journey.MayHappen, int.MaxValue);
            // What was left doesn't come a second time.
            var others = candidates.Where(line => !left.Exists(old => old.CurEventKey == line.Event));
            return [.. journey.Place(others, line => journey.IsConditionTrue(line.Condition), most), .. left];
        }

        /// <summary>Null for an event without a row.</summary>
        public FakeRoguelikeEventInstance? GenRoguelikeEventInstance(string eventKey, int pos)
        {
            if (ConfigTable.Get<RoguelikeEventBean>(eventKey) is { } row)
                return new(row.key!, pos, journey.Run.Round, row.time, 0);
            journey.Complain("不存在的事件:" + eventKey);
            return null;
        }

        /// <summary>An event is over, and its round with it.</summary>
        public void UpdateRoguelikeData(FakeRoguelikeEventInstance eventI)
        {
            var run = journey.Run;
            run.Round++;
            run.WonEvent = null;
            run.ChooseHistory.Add(eventI);
            run.LastMapEvents = [.. run.LastMapEvents.Concat(run.MapEvents)
                .Where(left => left.CurEventKey != eventI.CurEventKey && left.BeginRound + left.ExistedRound > run.Round)
                .DistinctBy(left => left.CurEventKey)];
        }

        /// <summary>What each new round brings by itself. It heals up to full health; who has more keeps it.</summary>
        public void ExecuteEffect()
        {
            var run = journey.Run;
            if (run is { roundMoneyAddMin: >= 1, roundMoneyAddMax: >= 1 })
                run.CurMoney += ToolsShared.GetRandomInt(run.roundMoneyAddMin, run.roundMoneyAddMax, journey.Dice);
            run.CurHealth = Math.Max(run.CurHealth, Math.Min(run.MaxHealth, run.CurHealth + (int)MathF.Round(run.roundRecoverRate * run.MaxHealth)));
        }

        private List<(string Event, string Condition)> Candidates =>
            [.. (journey.Row.eventInfo ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(RunText.Parameter)];

        /// <summary>What only chance forbids may happen.</summary>
        private bool MayHappen((string Event, string Condition) line) =>
            line.Condition.Contains(RoguelikeConditions.Chance, StringComparison.Ordinal) || journey.IsConditionTrue(line.Condition);

        /// <summary>Each gets a place of its own, where nothing lies and nothing lay in the last round.</summary>
        /// <param name="most">Once so many lie there, no more are asked for; 0 is no limit.</param>
        private List<FakeRoguelikeEventInstance> Place(
            IEnumerable<(string Event, string Condition)> candidates, Func<(string Event, string Condition), bool> comes, int most)
        {
            var taken = journey.Run.MapEvents.Concat(journey.Run.LastMapEvents).Select(old => old.Pos);
            var free = Enumerable.Range(1, Places).Except(taken).ToList();
            var events = new List<FakeRoguelikeEventInstance>();
            foreach (var line in candidates.Where(comes))
            {
                var place = ToolsShared.GetRandomElement(free, journey.Dice);
                free.Remove(place);
                if (journey.GenRoguelikeEventInstance(line.Event, place) is { } placed)
                    events.Add(placed);
                if (events.Count == most)
                    break;
            }
            return events;
        }
    }
}

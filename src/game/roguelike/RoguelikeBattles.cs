using K7.BattleGUI;

namespace RV58.Roguelike;

/// <summary>The journey's team in a battle, and what a victory costs and brings.</summary>
public static class RoguelikeBattles
{
    private const string BetterSkill = "失传秘籍", Stones = "投石筒", Stone = "投石攻击2PVE";
    private const int BetterBy = 5, StoneCount = 5;

    /// <summary>How much less health a hero's wounds cost.</summary>
    private const string CheapWounds = "魂值转化效率";

    extension(IRoguelikeRun journey)
    {
        /// <summary>The current team at its levels, with all that the journey has given it. Its souls are the journey's health.</summary>
        public ClientTeamInfo CreateTeam(int playerLevel)
        {
            var run = journey.Run;
            var team = new ClientTeamInfo { TeamLevel = playerLevel, Roles = [.. run.CurRoleCards.Select(journey.CreateRole)] };
            var better = journey.HasTreasure(BetterSkill) ? ToolsShared.GetRandomElement(run.CurSkillCards, journey.Dice) : null;
            team.Cards.AddRange(run.CurSkillCards.Select(key => new ClientCardInfo(key, run.SkillCards[key] + (key == better ? BetterBy : 0))));
            if (journey.HasTreasure(Stones))
            {
                var level = team.Cards.Count == 0 ? 1 : (int)MathF.Ceiling((1f + team.Cards.Sum(card => card.Level)) / team.Cards.Count);
                team.Cards.AddRange(Enumerable.Range(0, StoneCount).Select(_ => new ClientCardInfo(Stone, level)));
            }
            foreach (var (name, value) in run.TeamCustomParameter.Select(RunText.Parameter))
                team.ValueDict[name] = team.ValueDict.GetValueOrDefault(name) + double.Parse(value, CultureInfo.InvariantCulture);
            (team.ValueDict["RogueLikeMaxSoul"], team.ValueDict["RogueLikeSoul"]) = (run.MaxHealth, run.CurHealth);
            return team;
        }

        /// <summary>What the level of enemies depends on.</summary>
        public string BattleParameters =>
            $"Round#{journey.Run.Round},DefaultLv#{ConfigTable.Get<RecordBean>(journey.Run.CurRecordKey!)!.PresetLevel() + journey.Run.rogueLikeHardLevel},";

        /// <summary>Wounds are healed with the journey's health, money is earned.</summary>
        /// <param name="score">What the battle was worth.</param>
        public void Win(BattleResultInfo result, int score)
        {
            journey.UpdateRoguelikeHp(result);
            var rate = score switch { < 2 => 1, < 10 => 1.25f, _ => 2 };
            journey.TryChangeMoney((int)MathF.Floor((journey.Run.moneyBonus + 1) * (rate * (3 * journey.Run.Round + 17))));
            journey.Run.GameScore += score;
        }

        public void UpdateRoguelikeHp(BattleResultInfo result)
        {
            var run = journey.Run;
            foreach (var team in result.TeamInfoDic.Values.Where(static team => team.Id == 0))
                run.CurHealth = team.Soul;
            foreach (var key in run.CurRoleCards)
            {
                if (result.RoleInfoDic.Values.FirstOrDefault(role => role.Key == key) is not { } role)
                {
                    Mini.Error("结算异常,找不到角色");
                    continue;
                }
                var efficiency = 1 + journey.ParametersOf(key).Sum(static given => given.Name == CheapWounds && RunText.IsNumber(given.Value, out var more) ? more : 0);
                run.CurHealth -= (int)MathF.Floor(1 / efficiency * (role.MaxHp - role.Hp));
                if (run.CurHealth >= 0)
                {
                    run.RoleCardHp.Remove(key);
                    continue;
                }
                // What can't be healed is taken along into the next battle.
                run.RoleCardHp[key] = Math.Max(1, role.MaxHp + run.CurHealth);
                run.CurHealth = 0;
            }
        }

        /// <summary>A hero's health in battles when nothing is wrong with him.</summary>
        public int GetMaxHp(string roleKey, int playerLevel)
        {
            var own = (int)journey.CreateRole(roleKey).ValueDict["maxhp"];
            return own + (int)(PlayerUpgrade.GetPVERateByLevel(playerLevel) * own / 100);
        }

        private IEnumerable<(string Name, string Value)> ParametersOf(string roleKey) =>
            (journey.Run.RoleCustomParameter.GetValueOrDefault(roleKey) ?? []).SelectMany(static entry => entry.Split(',', StringSplitOptions.RemoveEmptyEntries)).Select(RunText.Parameter);

        private ClientRoleInfo CreateRole(string key)
        {
            var level = journey.Run.RoleCards[key];
            var row = ConfigTable.Get<BattleRoleBean>(key) ?? throw new KeyNotFoundException($"没有角色{key}");
            var stats = row.GetValueDict(level);
            if (journey.Run.RoleCardHp.TryGetValue(key, out var health))
                stats["ForceSetHP"] = health;
            foreach (var (name, text) in journey.ParametersOf(key))
            {
                if (!RunText.IsNumber(text, out var value))
                    continue;
                if (name == "atkspeed_p")
                    Add("atk_dur", Faster(double.Parse(row.AtkDur!, CultureInfo.InvariantCulture), value));
                else
                    Add(name, value);
            }
            return new(key, level, stats);

            void Add(string name, double value) => stats[name] = stats.GetValueOrDefault(name) + value;
        }
    }

    /// <summary>How the time between two strikes changes when they come more often: by 1, twice as often.</summary>
    private static double Faster(double duration, double more) => -Math.Round(duration - 1 / (1 / duration * (more + 1)), 2);
}

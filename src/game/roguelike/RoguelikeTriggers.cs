/*
 * Carries out triggers on a journey and keeps what they leave behind. AddTriggers passes them in
 * order to Apply, which picks by name and either changes the run's numbers directly or goes
 * through the methods for cards and purse. The order counts, since some effects work on the money
 * or health of that moment. GetRoleDpsDelta goes the other way: it reads the parameters stored for
 * a hero and turns them into an attack bonus.
 */
namespace RV58.Roguelike;

/// <summary>What things and treasures do to a journey, by the names of their triggers.</summary>
public static class RoguelikeTriggers
{
    /// <summary>
    /// Ends the search in Learn, which would otherwise go on forever once the journey knows all the
    /// listed skills.
    /// </summary>
    private const int MostDraws = 30;

    extension(IRoguelikeRun journey)
    {
        /// <summary>One after another. Unknown names do nothing.</summary>
        public void AddTriggers(TriggerDelegate[] triggers)
        {
            foreach (var trigger in triggers)
                journey.Apply(trigger);
        }

        // Talents of one hero share a string: "a" and then "b" gives "a|b". The same talent given
        // twice stands there twice.
        public void AddRoleTalent(string roleKey, string talent) =>
            journey.Run.RoleBattleTalent[roleKey] = journey.Run.RoleBattleTalent.TryGetValue(roleKey, out var others) ? $"{others}|{talent}" : talent;

        public void AddTeamTalent(string talent) => journey.Run.TeamBattleTalent.Add(talent);
        public void AddTeamCustomParam(string parameter) => journey.Run.TeamCustomParameter.Add(parameter);

        /// <summary>"maxhp#1500": takes the place of an older one of the same name.</summary>
        public void AddRoleCustomParam(string roleKey, string parameter)
        {
            if (!journey.Run.RoleCustomParameter.TryGetValue(roleKey, out var list))
                journey.Run.RoleCustomParameter[roleKey] = list = [];
            var name = RunText.Parameter(parameter).Name;
            // Only the name before the value is compared, so "maxhp#1500" replaces "maxhp#1000"
            // where it stands. GetRoleDpsDelta relies on this: it adds up the whole list, and an
            // outdated value would count as well.
            var place = list.FindIndex(other => RunText.Parameter(other).Name == name);
            if (place < 0)
                list.Add(parameter);
            else
                list[place] = parameter;
        }

        /// <summary>By how much the gifts of the journey raise a hero's attack: 0.2 for a fifth.</summary>
        public float GetRoleDpsDelta(string roleKey)
        {
            var more = 0f;
            // "atkdmg_p#0.2" adds 0.2 directly; another name, or a value that is no number, is
            // looked up by ToldOf. A hero without gifts gets 0.
            foreach (var gift in journey.Run.RoleCustomParameter.GetValueOrDefault(roleKey) ?? [])
                more += RunText.Parameter(gift) is ("atkdmg_p", var value) && RunText.IsNumber(value, out var share) ? share : journey.ToldOf(gift);
            return more;
        }

        /// <summary>What the things that give it say about their effect on attacks, when the gift's name doesn't tell.</summary>
        private float ToldOf(string gift)
        {
            var more = 0f;
            foreach (var row in ConfigTable.GetAll<RoguelikeShopItemBean>())
            {
                // Made anew at the held level, because a held thing keeps its old description when
                // it gets better. Things that aren't held are reckoned at level 1.
                var item = RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(row, journey.GetItemInstance(row.key!)?.Level ?? 1);
                // Arguments in a single part never match, two parts match when the second is this
                // gift, and three or more match whatever the gift is.
                var matches = item.Trigger.Count(trigger => trigger.ArgvsString?.Split(',') is { Length: > 1 } parts && (parts.Length > 2 || parts[1] == gift));
                // Counts only if a bare number remains without the phrase and the percent sign: 20
                // with one match adds 0.2.
                if (matches > 0 && RunText.IsNumber(item.Desc!.Replace("玉尺普通攻击造成的伤害提升", "", StringComparison.Ordinal).Replace("%", "", StringComparison.Ordinal), out var percent))
                    more += matches * percent / 100;
            }
            return more;
        }

        private void Apply(TriggerDelegate trigger)
        {
            var (run, text) = (journey.Run, trigger.ArgvsString ?? "");
            switch (trigger.Name)
            {
                case "Recover":
                    // The argument is a percentage of full health: 30 of 1500 gives 450. Nothing
                    // here stops health from rising above the maximum.
                    journey.TryChangeHp((int)MathF.Floor(RunText.Float(text) * run.MaxHealth / 100));
                    break;
                case "role":
                    journey.AddRoleCard(trigger.Argvs[0], RunText.Int(trigger.Argvs[1]));
                    break;
                case "skill":
                    journey.AddCard(trigger.Argvs[0], RunText.Int(trigger.Argvs[1]));
                    break;
                // Unlike "role", this does nothing for a hero who isn't along.
                case "roleLvUp":
                    journey.AddRoleLv(trigger.Argvs[0], trigger.Argvs[1]);
                    break;
                case "skillLvUp":
                    journey.AddCardLv(trigger.Argvs[0], trigger.Argvs[1]);
                    break;
                case "LvSet":
                    ForRole(journey.SetRoleLv);
                    break;
                // The journey notes talents; its battles don't ask for them.
                case "addRoleTalent":
                    ForRole(journey.AddRoleTalent);
                    break;
                case "addTeamTalent":
                    journey.AddTeamTalent(text);
                    break;
                case "setRoleCustomParameter":
                    ForRole(journey.AddRoleCustomParam);
                    break;
                case "setTeamCustomParameter":
                    journey.AddTeamCustomParam(text);
                    break;
                case "AddMoney":
                    journey.AddMoney(text);
                    break;
                // Both limits have to reach 1 before ExecuteEffect pays anything for a round.
                case "回合金币下限":
                    run.roundMoneyAddMin += RunText.Int(text);
                    break;
                case "回合金币上限":
                    run.roundMoneyAddMax += RunText.Int(text);
                    break;
                case "金钥匙":
                    // Multiplies what is held right now, so money earned by a later trigger isn't
                    // multiplied.
                    run.CurMoney *= RunText.Int(text);
                    break;
                case "美味烧鸡":
                    run.roundRecoverRate += RunText.Float(text);
                    break;
                case "渡鸦金粉":
                    // Bargain multiplies prices by this factor, so subtracting makes goods
                    // cheaper: from 1, an argument of 0.1 leaves 0.9.
                    run.shopDiscount -= RunText.Float(text);
                    break;
                case "金钱增加":
                    run.moneyBonus += RunText.Float(text);
                    break;
                case "巅峰等级":
                    run.rogueLikeHardLevel += RunText.Int(text);
                    break;
                case "金质旋风土豆":
                    // The maximum shrinks first, since current health is then capped by it: 0.5
                    // turns 1500 into 750. Adding 1 to the rate lets a round restore a whole
                    // maximum more.
                    run.MaxHealth = (int)MathF.Floor((1 - RunText.Float(text)) * run.MaxHealth);
                    run.CurHealth = Math.Min(run.CurHealth, run.MaxHealth);
                    run.roundRecoverRate++;
                    break;
                case "祈福灵珠":
                    journey.Learn(trigger.Argvs[0].Split('|', StringSplitOptions.RemoveEmptyEntries), RunText.Int(trigger.Argvs[1]));
                    break;
                // The hero is drawn only once the name has matched, so other triggers don't use up
                // the dice here. With nobody drawn, nothing happens.
                case "狗会理丹药" when ToolsShared.GetRandomElement(run.RoleCards.Keys, journey.Dice) is { } lucky:
                    journey.AddRoleLv(lucky, text);
                    journey.Announce($"{BattleAssetLoader.Get<RoleAsset>(lucky)?.Name}升了{text}级");
                    break;
            }

            void ForRole(Action<string, string> give)
            {
                var (role, rest) = RunText.ForRole(text);
                give(role, rest);
            }
        }

        /// <summary>One of these skills, unless it is hard to find one that isn't known yet.</summary>
        private void Learn(string[] skills, int level)
        {
            for (var draw = 0; draw < MostDraws && skills.Length > 0; draw++)
            {
                // Draws may repeat, and a known skill uses one up. If all fail, or the list is
                // empty, nothing is learned or announced.
                var skill = ToolsShared.GetRandomElement(skills, journey.Dice);
                if (journey.HasSkillCard(skill))
                    continue;
                journey.AddCard(skill, level);
                journey.Announce($"学会了{BattleAssetLoader.Get<CardAsset>(skill)?.Name}");
                return;
            }
        }
    }
}

/*
 * Builds rich text for heroes and equipment from the config tables and battle assets, and checks
 * decks before they are used. Missing rows or assets mostly shorten the text instead of raising an
 * error. The deck checks report to the player themselves, so callers need only stop when they get
 * false; CanFight builds on FormBattleChecker.
 */
using QinglanValley;
using Scripts.GUI;

namespace RV58;

/// <summary>Texts about heroes, effects and equipment, and what is checked before a fight or a level-up.</summary>
public static class CommonHelperClient
{
    /// <summary>
    /// Only an addTalent trigger whose argument names a known talent is told by that talent's
    /// description; others use their own text.
    /// </summary>
    public static string GetDesc(TriggerDelegate trigger) =>
        trigger.Name == "addTalent" && TriggerBean.Get(trigger.Name) is not null
        && BattleAssetLoader.Get<TalentAsset>(trigger.ArgvsString ?? "") is { } talent
            ? talent.Desc ?? ""
            : trigger.ToString();

    public static string ConvertVar(string? str, string roleKey, int level, IReadOnlyDictionary<string, double>? stats = null) =>
        BattleViewConvertor.ConvertRuntimeVarWithCalculate(roleKey, null, level, str, null, stats);

    public static string GetRoleInfo(RoleAsset asset, int level, float hpRatio, float dpsRatio, float spiritRatio)
    {
        if (ConfigTable.Get<BattleRoleBean>(asset.Key!) is not { } row)
            return "";
        // Health is rounded down, while dps keeps its fraction until attack is worked out: a dps
        // of 101 at a damage ratio of 0.5 gives 50.5, shown as 50. The spirit ratio raises health
        // only.
        var hp = MathF.Floor(row.GetMaxHp(level) * hpRatio * spiritRatio);
        var dps = (float)row.GetDps(level) * dpsRatio;
        var attack = MathF.Floor(row.GetAtkDmgRatio() * dps);
        // The skill and talent texts are worked out with these scaled values, so they agree with
        // the figures above them.
        var stats = new Dictionary<string, double> { ["maxhp"] = hp, ["dps"] = dps };
        var text = string.Create(CultureInfo.InvariantCulture, $"生命值：{hp}\n攻击：{attack}×{row.AtkCombo}\n");
        // A key without an asset adds nothing. Only the Aoyi skills show their cooldown.
        string Skill(string key, bool cooldown) => BattleAssetLoader.Get<SkillAsset>(key) is { } skill
            ? string.Create(CultureInfo.InvariantCulture, $" {skill.Name}{(cooldown ? $"（{skill.Cooldown}秒）" : "")}：{ConvertVar(skill.Desc, asset.Key!, level, stats)}\n")
            : "";
        text += string.Concat((asset.AttackSkills ?? []).Select(key => Skill(key, false)));
        text += string.Concat((asset.Aoyi ?? []).Select(key => Skill(key, true)));
        text += string.Concat((asset.AutoSkills ?? []).Select(key => Skill(key, false)));
        if (!string.IsNullOrEmpty(asset.Talents) && BattleAssetLoader.Get<TalentAsset>(asset.Talents) is { } talent)
            text += $" {talent.Name}：{ConvertVar(talent.Desc, asset.Key!, level, stats)}";
        return text;
    }

    /// <param name="subEquipCnt">Other pieces of its set that the hero wears.</param>
    public static string GetEquipTriggerAndTaozhuangInfo(EquipmentInstance target, int subEquipCnt)
    {
        var main = target.MainTrigger is { } trigger ? TriggerHelper.GetMainTriggerTotalEffectByLevel(trigger, target.Level) : null;
        var text = $"{target.Data?.GetTypeStr()}\n\n<size=40><color=#E08F34>·{main}</color></size>"
            + string.Concat(TriggerHelper.MergeTrigger(target.SubTriggers).Select(sub => $"\n<color=#E08F34>·{sub}</color>"));
        if (TaozhuangBean.Get(target.TaozhuangBeanID) is not { } set)
            return text;
        text += $"\n\n<size=40><color=#E08F34>·{set.showname}</color></size>";
        // The count leaves out the target itself, so 1 means two pieces are worn and the set
        // effect is lit; at 0 it is grey.
        return set.trigger is not { } effect ? text
            : text + (subEquipCnt < 1 ? $"\n<color=#878787>·{effect}</color>" : $"\n<color=#E08F34>·{GetDesc(effect)}</color>");
    }

    public static bool CanCardLevelUp(string key) => GameHostApiCtrl.Current?.Root?.CanLevelUp(key) ?? false;

    /// <summary>Tells the player when the deck isn't full.</summary>
    public static bool FormBattleChecker(int index)
    {
        // Must agree with ROLECOUNT and SKILLCOUNT in FormationPanel; were it higher than those
        // limits, no deck could pass.
        const int full = 4;
        if (GameHostApiCtrl.Current?.Root is { } data && data.GetDeckRoleCards(index).Length >= full && data.GetDeckSkillCards(index).Length >= full)
            return true;
        UITools.DisplayPopInfo("阵容角色或技能卡牌不足4张");
        return false;
    }

    /// <summary>Tells the player, too, when an update took away one of the deck's cards.</summary>
    public static bool CanFight(int index)
    {
        // Has to come first: it passes only when Root exists, which the lines below rely on.
        if (!FormBattleChecker(index))
            return false;
        var data = GameHostApiCtrl.Current!.Root!;
        if (data.GetDeckRoleCards(index).Concat(data.GetDeckSkillCards(index)).All(static key => Gamecard.GetCard(key) is not null))
            return true;
        UITools.DisplayPopInfo("阵容里有残破的卡牌，请先换下");
        return false;
    }
}

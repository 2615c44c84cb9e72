/*
 * Works out the fighting stats of a hero or a team and keeps them as named numbers. A
 * FinalHeroInstance first merges its triggers by name into TriggerDict, then SetFinalProperty
 * reads the hero's BattleRoleBean row and these triggers and writes the results into ValueDict.
 * The properties only read that dictionary, so a stat that was not written shows as 0.
 * FinalHeroInstanceFactory picks the constructor for each kind of caller, and FinalTeamInstance
 * sums up finished heroes. Both kinds of instance share the storage and merging in StatTable.
 */
namespace RV58.Server.Shared;

/// <summary>A hero as he fights: his row at his level, with what his orb, his equipment and the player's level add.</summary>
public sealed class FinalHeroInstance : StatTable
{
    public FinalHeroInstance(HeroInstance heroInstance, SynchroOrbInstance? equippedOrb, int playerLevel)
    {
        HeroInstance = heroInstance;
        if (equippedOrb?.MainTrigger?.ToDelegateWithLevel(equippedOrb.Level) is { } orb)
            AddOrMergeTriggers(TriggerDict, orb);
        foreach (var trigger in heroInstance.GetAllEquipmentMainTrigger().Concat(heroInstance.GetAllEquipmentSubTrigger()))
            AddOrMergeTriggers(TriggerDict, trigger);
        // Must come last: it reads the merged triggers, and one added afterwards would not change
        // the stats.
        SetFinalProperty(heroInstance, equippedOrb, playerLevel);
    }

    /// <summary>Without equipment, an orb or a player.</summary>
    public FinalHeroInstance(HeroInstance heroInstance, List<TriggerDelegate>? triggers)
    {
        HeroInstance = heroInstance;
        foreach (var trigger in triggers ?? [])
            AddOrMergeTriggers(TriggerDict, trigger);
        // A player level of 0 leaves player_level unwritten, and without an orb amplify_level is
        // missing too, so Level equals OriginLevel.
        SetFinalProperty(heroInstance, null, 0);
    }

    public HeroInstance HeroInstance { get; }

    /// <summary>Talents from sets of equipment.</summary>
    public List<string> ExtraTalentList { get; set; } = [];

    public string? ShowName => Hero.GetHero(HeroInstance.Key)?.showname;

    /// <summary>"12+3": his own level, and what the orb adds.</summary>
    public string LevelShowStr => HeroInstance.Level.Text() + (AmplifyLevel < 1 ? "" : "+" + AmplifyLevel.Text());

    /// <summary>
    /// Includes the orb's levels, unlike OriginLevel: with 12 of his own and 3 from the orb this is
    /// 15.
    /// </summary>
    public int Level => GetValueInt("level", 0);
    public int OriginLevel => GetValueInt("origin_level", 0);
    public int AmplifyLevel => GetValueInt("amplify_level", 0);
    public int MaxHp => GetValueInt("maxhp", 0);
    public int DartCount => GetValueInt("dart_count", 0);
    public int SoulStrength => GetValueInt("soul", 0);
    public int SubCost => GetValueInt("sub_cost", 0);
    public float AtkDuration => (float)GetValueDouble("atk_dur", 0);
    public float AtkBlock => (float)GetValueDouble("atk_block", 0);
    public float AtkRange => (float)GetValueDouble("atk_range", 0);
    public int AtkCombo => GetValueInt("atk_combo", 0);
    public float AtkDamageRatio => (float)GetValueDouble("atk_dmg_ratio", 0);
    public float MoveSpeed => (float)GetValueDouble("move_speed", 0);
    public int DartCD => GetValueInt("dart_cd", 0);
    public float DartSpeed => (float)GetValueDouble("dart_speed", 0);
    public int DartRange => GetValueInt("dart_range", 0);
    public int SpyRange => GetValueInt("spy_range", 0);
    public float ColliderRadius => (float)GetValueDouble("collider_radius", 0);
    public int Weight => GetValueInt("weight", 0);
    /// <summary>
    /// From here to CriticalDamageRatio the values are fractions, 0.15 for 15 percent, while the
    /// triggers of the same names in TriggerDict hold 15.
    /// </summary>
    public float SkillDamageRatio => (float)GetValueDouble("skilldmg_p", 0);
    public float AttackDamageRatio => (float)GetValueDouble("atkdmg_p", 0);
    public float ShieldRatio => (float)GetValueDouble("shield_p", 0);
    public float RecoverRatio => (float)GetValueDouble("recover_p", 0);
    public float AntiSkillDamageRatio => (float)GetValueDouble("anti_skilldmg_p", 0);
    public float AntiAtkDamageRatio => (float)GetValueDouble("anti_atkdmg_p", 0);
    public float AntiDamageRatio => (float)GetValueDouble("anti_alldmg_p", 0);
    public float CriticalPRatio => (float)GetValueDouble("criticalp_p", 0);
    public float CriticalDamageRatio => (float)GetValueDouble("criticald_p", 0);
    public int Dps => GetValueInt("dps", 0);

    /// <summary>
    /// Fills ValueDict from the row, the level and the triggers already in TriggerDict, and
    /// replaces ExtraTalentList. The order inside matters: levels come first because health, soul
    /// and dps are looked up by them, and the attack timing comes before the dps that is divided by
    /// it.
    /// </summary>
    public void SetFinalProperty(HeroInstance heroInstance, SynchroOrbInstance? equippedOrb, int playerLevel)
    {
        // A hero without a row can't be computed, so this throws; the table sizes in the message
        // show whether the tables were loaded at all.
        var row = ConfigTable.Get<BattleRoleBean>(heroInstance.Key) ?? throw new InvalidOperationException(
            $"找不到侠客的配置表数据:[{heroInstance.Key}，{heroInstance.showname}]。当前配置表中有{ConfigTable.GetAll<BattleRoleBean>().Count().Text()}个BattleRoleBean，"
            + $"{ConfigTable.GetAll<Hero>().Count().Text()}个hero，{ConfigTable.GetAll<Skill>().Count().Text()}个skill，{Gamecard.GetAllCards().Count().Text()}Gamecard");
        var stats = ValueDict;
        stats["level"] = stats["origin_level"] = heroInstance.Level;
        if (equippedOrb is not null)
        {
            stats["amplify_level"] = equippedOrb.GetAmplifyCardValue(heroInstance.Key);
            stats["level"] += stats["amplify_level"];
        }
        if (playerLevel > 0)
            stats["player_level"] = playerLevel;
        // Triggers of sets are not merged into TriggerDict here; those named addTalent give their
        // first parameter as a talent.
        ExtraTalentList = [.. heroInstance.GetTaozhuangTrigger().Where(trigger => trigger.Name == "addTalent").Select(trigger => trigger.GetParamString(0))];

        // Reads back what was just stored, so the orb's levels count for health, soul and dps.
        var level = Level;
        var hp = row.GetMaxHp(level);
        // The percentage applies to the row's health only, not to the flat bonus, and its fraction
        // is cut off. With 1000 from the row, 150 flat and 12.5 percent this is 1000 + 150 + 125 =
        // 1275.
        stats["maxhp"] = hp + GetTriggerValueInt("hp", 0) + (int)(Percent("hp_p") * hp);
        stats["soul"] = row.GetSoulStrength(level);

        // Attack speed raises the number of strikes per unit of time, so the duration is turned
        // into a rate, scaled and turned back. A duration of 1.2 with 20 percent becomes 1.0. A
        // cell of 0 gives 0 rather than an exception, since these are doubles.
        stats["atk_dur"] = 1 / (1 / (double)Number(row.AtkDur) * (Percent("atkspeed_p") + 1));
        stats["atk_block"] = Number(row.AtkBlock);
        stats["atk_range"] = Number(row.AtkRange);
        stats["atk_combo"] = Whole(row.AtkCombo);
        // A row without a combo or a duration would strike infinitely hard.
        var ratio = stats["atk_combo"] == 0 ? 0 : (stats["atk_dur"] + stats["atk_block"]) / stats["atk_combo"];
        // The time that one strike of the combo takes: (1.0 + 0.2) / 2 = 0.6 for a duration of
        // 1.0, a block of 0.2 and a combo of 2.
        stats["atk_dmg_ratio"] = ratio;

        stats["dart_count"] = Whole(row.DartCount);
        stats["sub_cost"] = Whole(row.SubCost);
        stats["move_speed"] = Number(row.MoveSpeed);
        stats["dart_cd"] = Whole(row.DartCD);
        stats["dart_speed"] = Number(row.DartSpeed);
        stats["dart_range"] = Whole(row.DartRange);
        stats["spy_range"] = Whole(row.SpyRange);
        stats["collider_radius"] = Number(row.ColliderRadius);
        stats["weight"] = Whole(row.Weight);
        // Written even when no trigger has the name; the value is then 0.
        foreach (var name in (ReadOnlySpan<string>)["skilldmg_p", "atkdmg_p", "shield_p", "recover_p", "anti_skilldmg_p", "anti_atkdmg_p", "anti_alldmg_p", "criticalp_p", "criticald_p"])
            stats[name] = Percent(name);

        // The sums below divide by the ratio, so a hero without one gets a dps of 0 here.
        if (ratio == 0)
        {
            stats["dps"] = 0;
            return;
        }
        var dps = row.GetDps(level);
        // Three parts, each rounded on its own: the row's dps scaled by its damage ratio over the
        // one computed above, flat attack per strike, and a percentage of the row's dps. With a
        // ratio of 0.6 and a combo of 2, 100 flat attack adds 333; 10 percent of a dps of 1000
        // adds 100.
        stats["dps"] = MathF.Floor(row.GetAtkDmgRatio() * (float)dps / (float)ratio)
            + Math.Truncate(GetTriggerValueDouble("attack", 0) * stats["atk_combo"] / ratio)
            + Math.Truncate(Percent("attack_p") * dps);
    }

    /// <summary>
    /// Triggers hold whole percentages, so 15 becomes 0.15; a missing trigger gives 0.
    /// </summary>
    private double Percent(string trigger) => GetTriggerValueDouble(trigger, 0) / 100;

    // A cell that can't be read counts as 0.

    private static float Number(string? cell) =>
        float.TryParse(cell, System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>
    /// Accepts integers only: a cell with "1.5" counts as 0, not as 1.
    /// </summary>
    private static int Whole(string? cell) =>
        int.TryParse(cell, System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : 0;
}

/// <summary>Heroes as they fight, for each place that needs them.</summary>
public static class FinalHeroInstanceFactory
{
    /// <summary>With the orb of the selected deck.</summary>
    public static FinalHeroInstance Generate(GameData data, HeroInstance heroInstance, int playerLevel) =>
        new(heroInstance, data.GetEquippedSynchroOrbByTeamIndex(data.SelectedTeamIndex), playerLevel);

    public static FinalHeroInstance Generate(HeroInstance heroInstance, SynchroOrbInstance? equippedOrb, int playerLevel) =>
        new(heroInstance, equippedOrb, playerLevel);

    public static FinalHeroInstance GenerateWithPlayerLevel(HeroInstance heroInstance, SynchroOrbInstance? equippedOrb, int playerLevel) =>
        new(heroInstance, equippedOrb, playerLevel);

    /// <summary>Null when there is no such hero.</summary>
    public static FinalHeroInstance? GenerateWithBeanAndLevel(string heroKey, int level, List<TriggerDelegate>? extraTriggers)
    {
        // Looked up first, so an unknown key is logged and answered with null instead of reaching
        // the constructor.
        if (Hero.GetHero(heroKey) is { } hero)
            return new(new HeroInstance(SPojoContextCurrent.SharedDummy, hero) { Level = level }, extraTriggers);
        KXUtils.LogError($"找不到侠客的配置表数据：{heroKey}。当前hero表中有{ConfigTable.GetAll<Hero>().Count().Text()}个Hero");
        return null;
    }

    /// <summary>
    /// Skips that lookup and never returns null; a key without a BattleRoleBean row ends in an
    /// exception.
    /// </summary>
    public static FinalHeroInstance GenerateRogueLikeHero(string heroKey, int level, List<TriggerDelegate>? extraTriggers) =>
        new(new HeroInstance(SPojoContextCurrent.SharedDummy, heroKey) { Level = level }, extraTriggers);
}

/// <summary>Heroes who fight together.</summary>
public sealed class FinalTeamInstance : StatTable
{
    public FinalTeamInstance(List<FinalHeroInstance> finalHeroInstances, List<TriggerDelegate> triggers)
    {
        FinalHeroInstances = finalHeroInstances;
        foreach (var trigger in triggers)
            AddOrMergeTriggers(TriggerDict, trigger);
        // Summed once: heroes changed or replaced later don't alter it until it is set again.
        SoulStrength = finalHeroInstances.Sum(hero => hero.SoulStrength);
    }

    public List<FinalHeroInstance> FinalHeroInstances { get; set; }

    public int SoulStrength
    {
        get => GetValueInt(nameof(SoulStrength), 0);
        set => ValueDict[nameof(SoulStrength)] = value;
    }
}

/// <summary>Named numbers, and the effects that they come from, one for each name.</summary>
public abstract class StatTable
{
    public Dictionary<string, double> ValueDict { get; set; } = [];
    public Dictionary<string, TriggerDelegate> TriggerDict { get; set; } = [];

    /// <summary>
    /// Cuts the fraction off towards zero: 2.9 is read as 2. The default is used only when the key
    /// is missing, not when the value is 0.
    /// </summary>
    public int GetValueInt(string key, int defaultValue) => ValueDict.TryGetValue(key, out var value) ? (int)value : defaultValue;
    public double GetValueDouble(string key, double defaultValue) => ValueDict.GetValueOrDefault(key, defaultValue);

    public int GetTriggerValueInt(string triggerName, int index) => TriggerDict.GetValueOrDefault(triggerName)?.GetParamInt(index) ?? 0;
    public double GetTriggerValueDouble(string triggerName, int index) => TriggerDict.GetValueOrDefault(triggerName)?.GetParamDouble(index) ?? 0;
    public string GetTriggerValueString(string triggerName, int index) => TriggerDict.GetValueOrDefault(triggerName)?.GetParamString(index) ?? "";

    /// <summary>Keeps a copy, since rows and saved pieces share theirs.</summary>
    public static void AddOrMergeTriggers(Dictionary<string, TriggerDelegate> triggers, TriggerDelegate d)
    {
        // The first trigger of a name is copied and later ones are merged into that copy, so the
        // caller's own trigger isn't the one that changes. The name is the key and must not be
        // null.
        if (triggers.TryGetValue(d.Name!, out var known))
            known.Merge(d);
        else
            triggers.Add(d.Name!, new(d.Name, d.ArgvsString));
    }
}

/*
 * Checks the final values that a hero gets from his level, an orb, his equipment and its sets. The
 * constructor gives the player one hero at level 12, Wear dresses him, Orb makes an orb, and the
 * factory reckons the result. Expected values come from the hero's row or from a plain hero
 * without effects, so they follow changes to the table. Several tests also compare the saved data
 * or the given triggers before and after, because reckoning must not write into its input.
 */
namespace GameDataTests;

/// <summary>What orbs, equipment and sets make of a hero.</summary>
public sealed class HeroStatTests
{
    private const string Key = "shi_pan";

    private readonly GameData data = GameRows.NewPlayer();
    private readonly HeroInstance hero;

    /// <summary>
    /// The test class is created anew for each case, so changes to this hero don't reach the next
    /// one.
    /// </summary>
    public HeroStatTests()
    {
        data.AddHero(Key);
        hero = data.GetHeroByKey(Key)!;
        hero.Level = 12;
    }

    /// <param name="sets">Of weapon, armor and accessory.</param>
    /// <param name="subs">Effects of the first piece.</param>
    /// <param name="orb">Levels that the orb adds to this hero; below zero there is no orb.</param>
    [Theory]
    [InlineData("", "", -1, 12, 0, 0, "", "12")]
    [InlineData("", "", 0, 12, 0, 0, "", "12")]
    [InlineData("", "", 3, 15, 0, 0, "", "12+3")]
    [InlineData("guiyan", "hp:40 hp_p:12.5", -1, 12, 40, 12.5, "", "12")]
    [InlineData("guiyan", "hp:-50 hp_p:-10", 3, 15, 0, -10, "", "12+3")]
    [InlineData("guiyan guiyan", "hp:40 hp:2", -1, 12, 42, 0, "tao_guiyan", "12")]
    [InlineData("guiyan guiyan guiyan", "", -1, 12, 0, 0, "tao_guiyan", "12")]
    [InlineData("guiyan jinghu jinghu", "", -1, 12, 0, 0, "tao_jinghu", "12")]
    [InlineData("gone gone", "", -1, 12, 0, 0, "", "12")]
    public void Levels_health_and_talents(string sets, string subs, int orb, int level, int hp, double hpPercent, string talents, string shown)
    {
        Wear(sets, subs);
        // Taken after dressing, so that a difference can only come from the reckoning below.
        var before = data.SaveStr();
        var final = FinalHeroInstanceFactory.Generate(hero, orb < 0 ? null : Orb(orb), playerLevel: 7);

        var row = ConfigTable.Get<BattleRoleBean>(Key)!;
        // An orb that adds 3 levels makes 15, shown as 12+3, while the original level stays 12. An
        // orb that adds none shows just 12.
        Assert.Equal((level, 12, shown), (final.Level, final.OriginLevel, final.LevelShowStr));
        // The percentage applies to the row's health at the raised level, is cut to a whole number
        // and then joins the flat part. In the negative case -50 flat counts as 0, while -10
        // percent does lower the health.
        Assert.Equal(row.GetMaxHp(level) + hp + (int)(hpPercent / 100 * row.GetMaxHp(level)), final.MaxHp);
        Assert.Equal(row.GetSoulStrength(level), final.SoulStrength);
        // Two pieces of one set give its talent, in whichever slots they are, and a third doesn't
        // give it again. An unknown set gives none.
        Assert.Equal(talents, string.Join(' ', final.ExtraTalentList));
        if (orb < 0)
            Assert.Equal(before, data.SaveStr());
    }

    [Fact]
    public void Effects_of_one_name_add_up_and_leave_the_pieces_as_they_are()
    {
        Wear("guiyan guiyan", "attack:2 atkspeed_p:25 skilldmg_p:15");
        // The main effect of 4 counts for more at level 3, so together with the side effect of 2
        // it arrives as a single attack trigger of 10.
        hero.Weapon!.Level = 3;
        hero.Weapon.MainTrigger = new(data.Domain, false, "attack", "4");
        var before = data.SaveStr();
        var plain = FinalHeroInstanceFactory.GenerateWithBeanAndLevel(Key, 12, null)!;
        // The second reckoning must not find what the first one added.
        for (var i = 0; i < 2; i++)
        {
            var final = FinalHeroInstanceFactory.Generate(hero, null, 7);
            Assert.Equal("10", final.TriggerDict["attack"].ArgvsString);
            // 25 percent more speed divides the duration by 1.25; it doesn't take a quarter off.
            Assert.Equal(plain.AtkDuration / 1.25, final.AtkDuration, 5);
            Assert.Equal(0.15f, final.SkillDamageRatio);
            Assert.True(final.Dps > plain.Dps);
        }
        Assert.Equal(before, data.SaveStr());
    }

    /// <summary>By an effect's name: what it is worth at level 12, where a plain hero has the same as his row.</summary>
    [Fact]
    public void Each_effect_does_its_own()
    {
        var plain = FinalHeroInstanceFactory.GenerateWithBeanAndLevel(Key, 12, null)!;
        // The time for one blow is the whole attack cycle, duration and pause, divided by the
        // blows in it.
        var (row, blow) = (ConfigTable.Get<BattleRoleBean>(Key)!, (plain.AtkDuration + plain.AtkBlock) / plain.AtkCombo);
        foreach (var (effect, gain, of) in (IEnumerable<(string, double, Func<FinalHeroInstance, double>)>)
        [
            ("hp:40", 40, hero => hero.MaxHp), ("hp_p:10", Math.Truncate(0.1 * row.GetMaxHp(12)), hero => hero.MaxHp),
            ("attack:100", Math.Truncate(100 * plain.AtkCombo / blow), hero => hero.Dps), ("attack_p:50", Math.Truncate(0.5 * row.GetDps(12)), hero => hero.Dps),
            ("skilldmg_p:15", 0.15, hero => hero.SkillDamageRatio), ("atkdmg_p:15", 0.15, hero => hero.AttackDamageRatio),
            ("shield_p:15", 0.15, hero => hero.ShieldRatio), ("recover_p:15", 0.15, hero => hero.RecoverRatio),
            ("anti_skilldmg_p:15", 0.15, hero => hero.AntiSkillDamageRatio), ("anti_atkdmg_p:15", 0.15, hero => hero.AntiAtkDamageRatio),
            ("anti_alldmg_p:15", 0.15, hero => hero.AntiDamageRatio), ("criticalp_p:15", 0.15, hero => hero.CriticalPRatio),
            ("criticald_p:15", 0.15, hero => hero.CriticalDamageRatio),
        ])
        {
            // Dressing again replaces the piece in each slot, so effects of earlier rounds don't
            // add up. A single piece also keeps set talents out of the comparison.
            Wear("guiyan", effect);
            var final = FinalHeroInstanceFactory.Generate(hero, null, 7);
            // The gain must be above zero, or an expected value cut down to 0 would let an effect
            // that does nothing pass.
            Assert.True(gain > 0 && Math.Abs(of(final) - of(plain) - gain) < 0.0001, $"{effect}: {of(plain)} became {of(final)}, not {gain} more");
        }
    }

    [Fact]
    public void An_orb_gives_its_team_life_and_its_effect_as_they_are_at_its_level()
    {
        var orb = Orb(0);
        (orb.Level, orb.MainTrigger) = (7, new(data.Domain, false, "teamAllDamageUp", ""));
        var effect = Scripts.GUI.Logic.BattleFactoryServer.GetOrbEffect(orb);
        // The main effect is read at the orb's level 7, while the health for the team comes from
        // the orb's own value. Without an orb the result is empty, not null.
        Assert.Equal((orb.PlayerHpAmplify, orb.MainTrigger.ToDelegateWithLevel(7)!.GetParamDouble(0)), (effect["teamHeroHpAdd"], effect["teamAllDamageUp"]));
        Assert.Empty(Scripts.GUI.Logic.BattleFactoryServer.GetOrbEffect(null));
    }

    [Fact]
    public void Given_effects_stay_as_they_are()
    {
        // Both hp triggers count, 10 + 5 = 15, but the sum must not be written back into the first
        // of them; the last check still reads 10 and 5.
        List<TriggerDelegate> given = [new("hp", "10"), new("hp", "5")];
        var final = FinalHeroInstanceFactory.GenerateWithBeanAndLevel(Key, 3, given)!;
        Assert.Equal(ConfigTable.Get<BattleRoleBean>(Key)!.GetMaxHp(3) + 15, final.MaxHp);
        var team = new FinalTeamInstance([final, final], given);
        // The same hero twice doubles the soul strength, while the given triggers count once for
        // the team.
        Assert.Equal((final.SoulStrength * 2, 15), (team.SoulStrength, team.GetTriggerValueInt("hp", 0)));
        Assert.Equal("10 5", string.Join(' ', given.Select(trigger => trigger.ArgvsString)));
        Assert.Null(FinalHeroInstanceFactory.GenerateWithBeanAndLevel("nobody", 3, given));
    }

    /// <summary>
    /// Makes a piece for each set name and puts them on as weapon, armor and accessory, in that
    /// order. Slots without a name become null, which takes off what was worn before. The effects,
    /// written as name:value, all go to the first piece, so they need at least one set.
    /// </summary>
    private void Wear(string sets, string subs)
    {
        var pieces = sets.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(set => new EquipmentInstance(data.Domain) { UUID = Guid.NewGuid().ToString("N"), TaozhuangBeanID = set, Star = 2 }).ToList();
        // A list comes into being when it is first read.
        Assert.All(pieces, piece => Assert.Empty(piece.SubTriggers));
        foreach (var sub in subs.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            pieces[0].SubTriggers.Add(new(data.Domain, false, sub.Split(':')[0], sub.Split(':')[1]));
        // The pieces join the player's equipment before the hero refers to them.
        pieces.ForEach(data.Equipments.Add);
        (hero.Weapon, hero.Armor, hero.Accessory) = (pieces.ElementAtOrDefault(0), pieces.ElementAtOrDefault(1), pieces.ElementAtOrDefault(2));
    }

    /// <summary>
    /// With 0 levels no entry is made for the hero, which is the case of an orb that doesn't raise
    /// him.
    /// </summary>
    private SynchroOrbInstance Orb(int levels)
    {
        var orb = new SynchroOrbInstance(data.Domain) { UUID = "orb", Star = 2 };
        if (levels > 0)
            orb.AmplifyCards[Key] = levels;
        return orb;
    }
}

namespace Battle.Tests;

public class DamageTests
{
    private const double Sure = 9;          // a hit that nobody dodges

    [Theory]
    [InlineData(0, "", "", 100)]
    [InlineData(0, "attack_up=50", "defence_up=20", 130)]
    [InlineData(1, "attack_up=50", "defence_up=50", 100)]
    [InlineData(2, "", "range_defence_up=25", 75)]
    [InlineData(0, "skilldmg_p=0.5,atkdmg_p=9", "anti_skilldmg_p=0.25", 125)]
    [InlineData(-1, "atkdmg_p=0.5,skilldmg_p=9", "anti_atkdmg_p=0.25", 125)]
    [InlineData(0, "", "anti_alldmg_p=0.4", 60)]
    [InlineData(0, "attack_up_by_distance=10,attack_up_by_distance_max=20", "", 120)]
    [InlineData(0, "", "anti_alldmg_p=5", 1)]
    [InlineData(0, "critical_hit=1,criticald_p=0.5", "", 200)]
    public void Bonuses_of_both_sides_count(int type, string attacker, string hit, int damage)
    {
        var arena = new Arena();
        // A chance below nothing: no hit is critical by itself.
        var source = arena.Role(arena.Left, attributes: [("hit_rate", Sure), ("criticalp_p", -1), .. Parse(attacker)]);
        var target = arena.Role(arena.Right, 3, attributes: Parse(hit));
        arena.Run(source, target, $$"""- {Time: 0, Key: damage, Cmd: "{Src: target, DamageVal: 100, DamageType: {{type}}}"}""");
        arena.Wait(0.02f);
        Assert.Equal(1000 - damage, target.Stat.Hp);
        Assert.Equal(damage, target.Stat.BeHitValDic[source.Id]);

        static (string, double)[] Parse(string text) =>
            [.. text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(one => one.Split('=')).Select(one => (one[0], BattleNumbers.Double(one[1])))];
    }

    [Fact]
    public void Who_dodges_one_hit_of_an_attack_dodges_all()
    {
        var arena = new Arena();
        var (source, target) = (arena.Role(arena.Left, attributes: ("hit_rate", -0.5)), arena.Role(arena.Right, 3));
        var hits = new List<int>();
        for (var attack = 0; attack < 40; attack++)
        {
            var before = target.Stat.Hp;
            arena.Run(source, target, """
                - {Time: 0, Key: damage, Cmd: "{Src: target, DamageVal: 10, DamageType: -1}"}
                - {Time: 0, Key: damage, Cmd: "{Src: target, DamageVal: 10, DamageType: -1}"}
                """, new BattleSkillInstance(arena.Battle) { Key = "attack" + attack });
            arena.Wait(0.04f);
            hits.Add((before - target.Stat.Hp) / 10);
        }
        // None at all, or the first before the second was dodged, or both.
        Assert.Equal([0, 1, 2], hits.Distinct().Order().Take(3));
        Assert.InRange(hits.Count(hit => hit == 0), 10, 30);
    }

    [Theory]
    [InlineData(50, 30, false, 20, 100, 30)]
    [InlineData(50, 50, false, 0, 100, 50)]
    [InlineData(50, 80, false, 0, 70, 80)]
    [InlineData(50, 80, true, 0, 100, 50)]
    [InlineData(0, 80, true, 0, 100, 0)]
    public void The_shield_takes_it_first(int shield, int damage, bool shieldOnly, int shieldLeft, int hpLeft, int counted)
    {
        var arena = new Arena();
        var (source, target) = (arena.Role(arena.Left), arena.Role(arena.Right, 3, hp: 100));
        target.Stat.AddShield(shield);
        target.Stat.BeHit(source, default, damage, 0, false, shieldOnly, false);
        Assert.Equal((shieldLeft, hpLeft), (target.Stat.Shield, target.Stat.Hp));
        Assert.Equal(counted, arena.Battle.StatisticsSystem.DamageMap[source.Id]);
    }

    [Fact]
    public void Armour_a_last_stand_and_help()
    {
        var arena = new Arena();
        var (source, target) = (arena.Role(arena.Left, attributes: ("recover_p", 0.16)), arena.Role(arena.Right, 3, hp: 100));
        target.Buff.AddBuff("霸体", 0.1f, 1, 1, target, true);
        Hit(500);
        Assert.Equal(100, target.Stat.Hp);
        arena.Wait(0.2f);

        target.Stat.BattleFlagDic["undead"] = "1";
        Hit(500);
        Assert.Equal((1, "0"), (target.Stat.Hp, target.Stat.BattleFlagDic["undead"]));
        arena.Run(source, target, """- {Time: 0, Key: heal, Cmd: "{Src: target, Val: 25.9}"}""");
        arena.Wait(0.02f);
        Assert.Equal(1 + 29, target.Stat.Hp);
        Hit(500);
        Assert.True(target.Stat.IsDead);

        void Hit(int damage)
        {
            arena.Run(source, target, $$"""- {Time: 0, Key: damage, Cmd: "{Src: target, DamageVal: {{damage}}, DamageType: 1}"}""");
            arena.Wait(0.02f);
        }
    }
}

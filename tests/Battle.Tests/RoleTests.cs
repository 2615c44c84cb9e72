/*
 * Puts roles into a small Arena and checks how attributes, buffs, movement and summons behave in
 * battle. Each test makes its own Arena, adds roles to Left and Right, acts on them directly or
 * through a scripted command given to arena.Run, and lets time pass with arena.Wait before it
 * looks at the result. Roles come from arena.Role with values chosen by the test, or from
 * BattleLogic.CreateRole with those of the content. arena.Calls lists what the screen has been
 * told.
 */
namespace Battle.Tests;

public class RoleTests
{
    [Fact]
    public void An_attribute_is_the_sum_of_what_contributes_to_it()
    {
        var arena = new Arena();
        var role = arena.Role(arena.Left, hp: 100);
        // Both have the same key and source, so removing the first must go by the instance and
        // leave the second.
        var (first, second) = (new BattleAffixInstance("a", "maxhp#10", "BUFF_x"), new BattleAffixInstance("a", "maxhp#.5", "BUFF_x"));
        role.Affix.AddAffix(first);
        role.Affix.AddAffix(second);
        Assert.Equal(110.5, role.Attr["maxhp"]);
        role.Affix.RemoveAffix(first);
        // The sum is 100.5 now, but MaxHp is a whole number and gives 100.
        Assert.Equal(100, role.Attr.MaxHp);
        role.Affix.RemoveAffixesBySourceKey("BUFF_x");
        // What arena.Role gave the role has this source. Without it nothing is left, and the
        // merged affixes are null, not an empty list.
        role.Affix.RemoveAffixesBySourceKey("ROLE_somebody");
        Assert.Equal((0, false, null), (role.Attr.MaxHp, role.Affix.HasAffix("a:maxhp"), role.Affix.GetAllMergedAffixes()));
    }

    [Fact]
    public void An_enemy_is_as_strong_as_its_row_says()
    {
        var arena = new Arena();
        // Made before the configs are loaded, so it shows the plain values to compare with.
        var usual = BattleLogic.CreateRole(arena.Battle, "shanfei_dao", 7, arena.Right, 8, 0, true);
        arena.Battle.PveSystem.LoadRoleConfigs([new() { Name = "shanfei_dao", RoleLevel = "7", HpLevel = "3", SpiritLevel = "2", DpsLevel = "2" }]);
        var strong = arena.Right.RoleList[^1];
        // HpLevel and SpiritLevel multiply each other for life, 3 * 2 = 6, while the attack
        // follows DpsLevel alone. The enemy also starts with all of its raised life.
        Assert.Equal((6, 2, 6), (strong.Attr.MaxHp / usual.Attr.MaxHp, strong.Attr.DPS / usual.Attr.DPS, strong.Stat.Hp / usual.Attr.MaxHp));
    }

    [Fact]
    public void Merging_buffs_take_over_levels_up_to_their_limit()
    {
        var arena = new Arena();
        var role = arena.Role(arena.Left);
        // Any buff that merges and has more than one level will do; the content decides which
        // comes first.
        var asset = BattleAssetLoader.GetAll<BuffAsset>().First(buff => buff is { MergeLevel: >= 1, MaxLevel: > 1 });
        // Two more than the limit, so the last two must change nothing.
        for (var i = 0; i < asset.MaxLevel + 2; i++)
            role.Buff.AddBuff(asset.Key, 5, 1, 1, role, true);
        Assert.Single(role.Buff.GetAllBuffs());
        Assert.Equal(asset.MaxLevel, role.Buff.GetBuffLevel(asset.Key));
        // Taking away more levels than there are ends the buff instead of leaving it at zero or
        // below.
        role.Buff.MinusBuffLevel(asset.Key, 100);
        Assert.Empty(role.Buff.GetAllBuffs());
    }

    [Theory]
    [InlineData("定身")]
    [InlineData("晕眩")]
    [InlineData("chizhi")]
    public void A_shorter_state_does_not_end_a_longer_one(string state)
    {
        var arena = new Arena();
        var (role, _) = (arena.Role(arena.Left), arena.Role(arena.Right, 3));
        role.Buff.AddBuff(state, 5, 1, 1, role, true);
        // The second state, added after 1 second, would end at 3. At 4.5 the first must still
        // hold, and at 5.5 it must be over, so the two times aren't added up either.
        arena.Wait(1);
        role.Buff.AddBuff(state, 2, 1, 1, role, true);
        arena.Wait(3.5f);
        Assert.True(role.Buff.Has(state));
        arena.Wait(1);
        Assert.False(role.Buff.Has(state));
    }

    [Fact]
    public void A_fire_burns_as_its_card_says_whoever_burns()
    {
        // Bearer and caster are the same in both runs, so the difference can only come from the
        // level of the card.
        Assert.True(Burnt(30) > 2 * Burnt(1));

        static int Burnt(int cardLevel)
        {
            var arena = new Arena();
            var (role, _) = (arena.Role(arena.Left, hp: 100000), arena.Role(arena.Right, 3));
            // The fire lasts 3.5 seconds and the wait is 4, so all of it is counted. With 100000
            // life the role outlives it.
            role.Buff.AddBuff("ranshao", 3.5f, 1, cardLevel, role, true);
            arena.Wait(4);
            return 100000 - role.Stat.Hp;
        }
    }

    [Fact]
    public void A_poison_hurts_however_often_it_is_renewed()
    {
        var arena = new Arena();
        var (role, foe) = (arena.Role(arena.Left, hp: 100000), arena.Role(arena.Right, 3));
        foe.Affix.AddAffix(new("a", "dps#100", "test"));
        for (var i = 0; i < 8; i++)
        {
            // Renewed every half second, the poison never comes near its end. If renewing also
            // started the wait for the next harm anew, it might never hurt at all.
            role.Buff.AddBuff("zhudu", 5, 1, 1, foe, true);
            arena.Wait(0.5f);
        }
        Assert.True(role.Stat.Hp < 100000);
    }

    [Fact]
    public void Levels_from_an_orb_make_a_hero_stronger()
    {
        var arena = new Arena();
        var row = ConfigTable.Get<BattleRoleBean>("shi_pan")!;
        // The values are those of level 10, and the entry "level" says so. A hero created at a
        // higher level can thus be raised by the difference.
        Dictionary<string, double> own = new(row.GetValueDict(10)) { ["level"] = 10 };
        Assert.Equal(row.GetMaxHp(10), MaxHp(10));
        // One point less than the row is allowed for rounding.
        Assert.InRange(MaxHp(13), row.GetMaxHp(13) - 1, row.GetMaxHp(13));

        int MaxHp(int level) => BattleRoleInstance.Create(arena.Battle, arena.Left, new ClientRoleInfo("shi_pan", level, own)).Attr.MaxHp;
    }

    [Fact]
    public void An_orb_gives_every_hero_of_its_team_more_life_whoever_he_becomes()
    {
        var arena = new Arena();
        // Measured before the team has its bonus, with a hero of the same kind and level.
        var usual = MaxHp();
        arena.Left.ValueDict["teamHeroHpAdd"] = 700;
        Assert.Equal(usual + 700, MaxHp());
        var hero = arena.Left.RoleList[^1];
        // The added life is there from the start and not an empty part of the bar.
        Assert.Equal(hero.Attr.MaxHp, hero.Stat.Hp);
        hero.ReplaceRoleAsset("qi_ye");
        // Another shape brings its own life from its row, and the team's 700 come on top again.
        Assert.Equal(ConfigTable.Get<BattleRoleBean>("qi_ye")!.GetMaxHp(10) + 700, hero.Attr.MaxHp);

        // Each call adds one more hero to the team and measures the newest.
        int MaxHp()
        {
            arena.Battle.TeamHelper.CreateRoleAndRoleCard(arena.Left, new ClientRoleInfo("shi_pan", 10));
            return arena.Left.RoleList[^1].Attr.MaxHp;
        }
    }

    [Fact]
    public void Heroes_are_helped_before_what_they_have_summoned()
    {
        var arena = new Arena();
        var (helper, hero, bird) = (arena.Role(arena.Left), arena.Role(arena.Left, 1), arena.Role(arena.Left, 2));
        (hero.Stat.Hp, bird.Stat.Hp, bird.Stat.IsSummon, bird.Stat.LifeTimer) = (500, 10, true, 60);
        // The bird has the least life by far, 10 against 500, yet the 100 go to the hero because
        // summons come last.
        arena.Run(helper, null, """- {Time: 0, Key: heal, Cmd: "{Src: c_minhp_teammate, Val: 100}"}""");
        arena.Wait(0.1f);
        Assert.Equal((600, 10), (hero.Stat.Hp, bird.Stat.Hp));
    }

    /// <summary>The ways over the grid end there a step too far from each other.</summary>
    [Fact]
    public void Whoever_faces_his_enemy_strikes_him()
    {
        var arena = new Arena();
        // The two stand about 1.7 apart. The loss is checked on this one, so it is his enemy who
        // must have reached him.
        var one = BattleLogic.CreateRole(arena.Battle, "pei_jiujin", 10, arena.Left, 0.53f, -0.95f, true);
        BattleLogic.CreateRole(arena.Battle, "pei_jiujin", 10, arena.Right, 1.62f, 0.36f, true);
        arena.Wait(4);
        Assert.True(one.Stat.Hp < one.Attr.MaxHp);
    }

    [Fact]
    public void Buffs_are_refused_shortened_and_end_with_their_parent()
    {
        var arena = new Arena();
        var (role, other) = (arena.Role(arena.Left), arena.Role(arena.Right, 3));
        // Flags are named after the buff they concern. An immune role gets no buff, and AddBuff
        // returns null.
        role.Stat.BattleFlagDic["CMD__immune_晕眩"] = "1";
        Assert.Null(role.Buff.AddBuff("晕眩", 5, 1, 1, other, true));
        // Resistance is in percent and shortens the time: half of 5 seconds is 2.5.
        role.Stat.BattleFlagDic["CMD__resistance_定身"] = "50";
        Assert.Equal(2.5f, role.Buff.AddBuff("定身", 5, 1, 1, other, true)!.RemainTime);

        // The caster's buff lasts half a second and gives the target a stun as its child. The stun
        // is there after 0.1 seconds and must be gone after 0.6, together with its parent.
        arena.Run(role, other, """- {Time: 0, Key: buff, Cmd: "{Src: caster, Buff: 霸体, Dur: 0.5, Level: 1, Child: 'target,晕眩'}"}""");
        arena.Wait(0.1f);
        Assert.True(other.Attr.Stun);
        arena.Wait(0.5f);
        Assert.False(other.Attr.Stun);
        // The screen hears of the stun twice, when it begins and when it ends. The refused one
        // isn't told.
        Assert.Equal(["DoRoleStun", "DoRoleStun"], arena.Calls().Where(call => call == "DoRoleStun"));
    }

    [Fact]
    public void Two_who_can_fight_find_each_other_and_one_wins()
    {
        var arena = new Arena();
        var left = BattleLogic.CreateRole(arena.Battle, "pei_jiujin", 10, arena.Left, -6, 3, true);
        var right = BattleLogic.CreateRole(arena.Battle, "shi_pan", 5, arena.Right, 8, -3, true);
        // At most 150 seconds of battle. If nobody has fallen by then, the checks below fail.
        for (var i = 0; i < 1500 && !left.Stat.IsDead && !right.Stat.IsDead; i++)
        {
            arena.Wait(0.1f);
            // Checked after every step, so a walker who leaves the field for a moment is caught
            // too.
            Assert.True(BattlePathFinder.IsOnField(left.Transform.Position) || left.Stat.IsDead);
        }
        Assert.True(right.Stat.IsDead);
        Assert.False(left.Stat.IsDead);
    }

    [Fact]
    public void Ways_lead_around_those_who_stand_there()
    {
        var arena = new Arena();
        var (walker, goal) = (arena.Role(arena.Left, -4), arena.Role(arena.Right, 4));
        // Five roles form a wall from -2 to 2, right across the straight way.
        for (var y = -2; y <= 2; y++)
            arena.Role(arena.Right, 0, y);
        var path = new List<Vector2>();
        arena.Battle.PathFinder.FindPath(path, walker, walker.Transform.Position, goal.Transform.Position, 100);
        // The path comes in the units of the grid and must be turned into positions before it is
        // measured.
        var points = path.ConvertAll(BattlePathFinder.ToVector2);
        // A point beyond 2.4 lies past the end of the wall, so the way goes around it and not
        // through.
        Assert.Contains(points, point => MathF.Abs(point.y) > 2.4f);
        Assert.InRange(Vector2.Distance(points[^1], goal.Transform.Position), 0, 1.5f);
    }

    [Fact]
    public void Roles_that_overlap_part_and_dashes_stop_before_others()
    {
        var arena = new Arena();
        (string, double)[] body = [("collider_radius", 0.5), ("weight", 10)];
        // Both are placed on the same spot. With a radius of 0.5 each, they touch at a distance of
        // 1.
        var (one, two) = (arena.Role(arena.Left, attributes: body), arena.Role(arena.Right, attributes: body));
        arena.Wait(2);
        Assert.InRange(Vector2.Distance(one.Transform.Position, two.Transform.Position), 0.9f, 1.2f);

        two.Movement.SetPosition(new(5, 0));
        arena.Run(one, two, """- {Time: 0, Key: dash, Cmd: "{Src: caster, Tar: target, Dur: 0.4}"}""");
        arena.Wait(1);
        // The difference keeps its sign, so a dash that went through the other and ended behind
        // him would fail.
        Assert.InRange(two.Transform.Position.x - one.Transform.Position.x, 0.5f, 1.3f);
    }

    [Fact]
    public void A_role_that_changes_back_has_what_it_came_with()
    {
        var arena = new Arena();
        // The life given here differs from the row's, so it can be told apart after each change.
        var role = BattleRoleInstance.Create(arena.Battle, arena.Left, new ClientRoleInfo("shi_pan", 10, new() { ["maxhp"] = 12345 }));
        arena.Battle.RoleHelper.CreateRole(role, arena.Left, default(Vector2));
        role.JoinBattle(false);
        role.ReplaceRoleAsset("qi_ye");
        Assert.NotEqual(12345, role.Attr.MaxHp);
        // The other shape must have a life of its own; losing the old one without a new one isn't
        // enough.
        Assert.NotEqual(0, role.Attr.MaxHp);
        role.ReplaceRoleAsset("shi_pan");
        Assert.Equal(12345, role.Attr.MaxHp);
    }

    [Theory]
    [InlineData("定身")]
    [InlineData("晕眩")]
    public void Whoever_is_held_while_he_walks_stands_still_at_once(string state)
    {
        var arena = new Arena();
        var walker = BattleLogic.CreateRole(arena.Battle, "pei_jiujin", 10, arena.Left, -6, 0, true);
        arena.Role(arena.Right, 8, hp: 100000);
        arena.Wait(1);
        Assert.True(walker.Movement.IsMoving);
        walker.Buff.AddBuff(state, 2, 1, 1, walker, true);
        // A moment for the state to take hold. The position is taken only afterwards.
        arena.Wait(0.05f);
        var at = walker.Transform.Position;
        // 1.95 of the 2 seconds are over, so he is still held. One second later he must be walking
        // again.
        arena.Wait(1.9f);
        Assert.Equal(at, walker.Transform.Position);
        arena.Wait(1);
        Assert.NotEqual(at, walker.Transform.Position);
    }

    /// <summary>He is about to walk to his enemy, or to strike him.</summary>
    [Theory]
    [InlineData(0.4f, 6)]
    [InlineData(0.4f, 1)]
    [InlineData(3, 6)]
    [InlineData(3, 1)]
    public void A_push_moves_whoever_is_pushed_as_far_as_it_says(float way, float enemy)
    {
        var arena = new Arena();
        var pushed = BattleLogic.CreateRole(arena.Battle, "pei_jiujin", 10, arena.Left, 0, 0, true);
        arena.Role(arena.Right, enemy, hp: 100000);
        // With the enemy at 6 he gets time to set out. With the enemy at 1 he is pushed at once.
        if (enemy > 1)
            arena.Wait(0.1f);
        var from = pushed.Transform.Position;
        // The push leads away from the enemy, against the way he would walk himself.
        var to = from - new Vector2(way, 0);
        pushed.Movement.DashTo(to, new(to) { Duration = 0.2f, IsDash = true });
        arena.Wait(0.2f);
        // Measured just when the push ends. Neither his own walk nor his attack may shorten it by
        // more than the tolerance.
        Assert.Equal(way, from.x - pushed.Transform.Position.x, 0.15f);
    }

    [Fact]
    public void Whoever_is_sent_where_no_way_leads_goes_on_fighting()
    {
        var arena = new Arena();
        var role = BattleLogic.CreateRole(arena.Battle, "pei_jiujin", 10, arena.Left, 10, 4, true);
        var enemy = arena.Role(arena.Right, 3, hp: 100000);
        // The command forces him towards a place he can't reach. If he waited to arrive, he would
        // never strike, so the walk has to give up within the 10 seconds.
        SkillCastHelper.AddCmdToExecuteList(
            arena.Battle, new BattleCastContext { CastRole = role, TargetPos = new(14, 8) },
            """- {Time: 0, Key: move, Cmd: "{Src: caster, Tar: des_pos, Speed: 2, IsForce: true}"}""");
        arena.Wait(10);
        Assert.True(enemy.Stat.Hp < 100000);
    }

    [Fact]
    public void A_master_is_as_strong_in_his_anger_as_his_floor_made_him()
    {
        var arena = new Arena();
        // The angry shape without any config, made before one is loaded.
        var usual = BattleLogic.CreateRole(arena.Battle, "duan_bei_nu", 7, arena.Right, 8, 0, true);
        // The config names only duan_bei. Its factors must go over to duan_bei_nu and apply to the
        // values of that row.
        arena.Battle.PveSystem.LoadRoleConfigs([new() { Name = "duan_bei", RoleLevel = "7", HpLevel = "3", DpsLevel = "2" }]);
        var master = arena.Right.RoleList[^1];
        master.ReplaceRoleAsset("duan_bei_nu");
        Assert.Equal((3 * usual.Attr.MaxHp, 2 * usual.Attr.DPS), (master.Attr.MaxHp, master.Attr.DPS));
    }

    /// <summary>The screen can't show anything about somebody of whom it hasn't heard.</summary>
    [Fact]
    public void With_its_orb_every_third_summon_is_a_giant_on_the_screen_too()
    {
        var arena = new Arena();
        arena.Left.ValueDict["同调珠分神"] = 1;
        var master = arena.Role(arena.Left);
        // Called only to leave out what the screen was told before the summons.
        arena.Calls();
        // With two dollar signs only {{i}} is filled in, and the single braces belong to the
        // command. The summons come at 0.1, 0.2 and 0.3 seconds, so their order is certain.
        for (var i = 1; i <= 3; i++)
            arena.Run(master, null, $$"""- {Time: 0.{{i}}, Key: summon, Cmd: "{Src: caster, RoleKey: shanfei_dao, LifeTime: 60}"}""");
        arena.Wait(0.5f);
        var (summons, calls) = (arena.Left.RoleList.FindAll(role => role.Stat.IsSummon), arena.Calls());
        // Life is compared with that of the first summon: the third has half as much again.
        Assert.Equal([1, 1, 1.5f], summons.Select(role => role.Stat.Hp / (float)summons[0].Stat.Hp), (a, b) => MathF.Abs(a - b) < 0.01f);
        Assert.Single(calls, "DoRoleSetScale");
        // The giant is the last to be made known, so his scale must be told after the last of
        // these calls. The same goes for his effect.
        Assert.True(calls.IndexOf("DoRoleSetScale") > calls.LastIndexOf("DoBattleFullSyncRoleInfo"));
        Assert.True(calls.LastIndexOf("DoPlayBuffEffect") > calls.LastIndexOf("DoBattleFullSyncRoleInfo"));
    }

    [Theory]
    [InlineData("jiuyi", "attack_up", 36)]
    [InlineData("zhanyi", "attack_up", 30)]
    [InlineData("jifeng", "atk_dur_adjust", 45)]
    public void A_buff_that_comes_again_and_again_helps_no_more_than_its_highest_level(string buff, string attribute, double most)
    {
        var arena = new Arena();
        var role = arena.Role(arena.Left);
        // All eight come without any time between them, so none has run out when the sum is read.
        for (var i = 0; i < 8; i++)
            role.Buff.AddBuff(buff, 5, 1, 1, role, true);
        Assert.Equal(most, role.Attr[attribute]);
    }

    [Fact]
    public void Only_heroes_who_fight_can_go_back_to_the_bench()
    {
        var arena = new Arena();
        var (mate, summon, enemy) = (arena.Role(arena.Left, -3), arena.Role(arena.Left, -2), arena.Role(arena.Right, 3));
        var fallen = BattleLogic.CreateRole(arena.Battle, "shi_pan", 10, arena.Left, 0, 0, true);
        summon.Stat.IsSummon = true;
        summon.Stat.LifeTimer = 10;
        // The greatest possible harm, so that he falls whatever life the content gives him.
        fallen.Stat.BeHit(enemy, default, int.MaxValue, 1, true, false, false);
        // All three are sent to the bench, but only the living hero may arrive: the fallen stays
        // dead and the summon fights on.
        foreach (var role in (BattleRoleInstance[])[fallen, summon, mate])
            BattleTeamRoleUtility.DropRole(arena.Left, arena.Battle, role);
        Assert.Equal((true, true, true), (fallen.Stat.IsDead, summon.Stat.IsFighting, mate.Stat.IsOnBench));
    }

    [Fact]
    public void A_hero_whom_the_content_does_not_know_is_left_out()
    {
        var arena = new Arena();
        // An unknown key must not throw, and neither the role nor its card may be left half made.
        arena.Battle.TeamHelper.CreateRoleAndRoleCard(arena.Left, new ClientRoleInfo("nobody_knows", 10));
        Assert.Empty(arena.Left.AliveRoleList);
        Assert.Empty(arena.Left.CardSystem.CardPool);
    }

    [Fact]
    public void Short_passes_do_not_slow_anybody_down()
    {
        var arena = new Arena();
        var role = arena.Role(arena.Left);
        role.Movement.MoveTo(new(5, 0), 2);
        // 50 passes of 0.019 seconds are 0.95 seconds, and at a speed of 2 that makes 1.9. If
        // short passes were dropped or rounded down, he would fall behind.
        for (var i = 0; i < 50; i++)
            arena.Task.UpdateTimers(0.019f);
        Assert.Equal(1.9f, role.Transform.Position.x, 0.05f);
    }
}

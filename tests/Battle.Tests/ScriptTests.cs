/*
 * Runs small battle scripts, written as YAML text, against a fresh Arena in each test and reads
 * back what they leave behind: flags, attributes, shield, hp, summons. Arena.Role puts a role on a
 * side, Arena.Run hands over a script with its caster, target and, where given, the skill or buff
 * it belongs to, and Arena.Wait lets battle time pass. Lines take effect only as time passes, so a
 * test runs, waits and then checks. The later tests call the text converter, the role filter and
 * the script reader directly.
 */
namespace Battle.Tests;

public class ScriptTests
{
    [Fact]
    public void Casts_are_heard_on_both_sides_and_whoever_enters_hears_himself()
    {
        var arena = new Arena();
        var (listener, friend, enemy) = (arena.Role(arena.Left), arena.Role(arena.Left, 1), arena.Role(arena.Right, 3));
        // The amounts 1, 10 and 100 make the sum tell which triggers fired: an enemy's cast that
        // also set off the friend's trigger would give 11. With two dollar signs, single braces
        // stay plain text and only double ones are filled in.
        foreach (var (trigger, shield) in (ReadOnlySpan<(string, int)>)[("after_friend_skill", 1), ("after_enemy_skill", 10), ("after_self_active_sub", 100)])
            arena.Run(listener, null, $$"""
                - Trigger: {{trigger}}
                  Val: |-
                    - {Time: 0, Key: shield, Cmd: "{Src: caster, Val: {{shield}}}"}
                """);
        Assert.Equal(1, Shield(() => Cast(friend)));
        Assert.Equal(10, Shield(() => Cast(enemy)));
        // The listener has to be off the field first, since after_self_active_sub is about his own
        // coming in.
        BattleTeamRoleUtility.DropRole(arena.Left, arena.Battle, listener);
        Assert.Equal(100, Shield(() => BattleTeamRoleUtility.SubRole(arena.Left, arena.Battle, listener, default)));

        void Cast(BattleRoleInstance role) => role.Skill.CastSkill(new(new BattleSkillInstance(arena.Battle), role.Transform.Position));

        // Counts what one event adds, because shield from an earlier one may still be there. The
        // wait is needed for the triggered line to run before the second reading.
        int Shield(Action happens)
        {
            var before = listener.Stat.Shield;
            happens();
            arena.Wait(0.1f);
            return listener.Stat.Shield - before;
        }
    }

    [Fact]
    public void Lines_run_at_their_time_if_their_condition_holds_then()
    {
        var arena = new Arena();
        var (caster, target) = (arena.Role(arena.Left), arena.Role(arena.Right, 3));
        // Line b is due at 0.1+0.1 = 0.2 and needs flag a to be 1, which the first line sets only
        // once the battle runs. A condition checked while the script is read would therefore lose
        // b. Line c asks for a = 2 and so stays out.
        arena.Run(caster, target, """
            - {Time: 0, Key: set_flag, Cmd: "{Src: target, VarKey: a, VarVal: 1}"}
            - {Time: "[&0.1+0.1&]", Key: set_flag, Cond: "[%target->flag:a%][=]1", Cmd: "{Src: target, VarKey: b, VarVal: [&[%maxhp%]/8&]}"}
            - {Time: 0.1, Key: set_flag, Cond: "[%target->flag:a%][=]2", Cmd: "{Src: target, VarKey: c, VarVal: 1}"}
            - For: 3
              Val: |-
                - {Time: 0, Key: add_nuqi, Cmd: "{Src: caster, AddPower: [%i%]}"}
            """);
        // Even a line at time 0 waits for the battle to move on; Run itself carries out none of
        // them.
        Assert.Empty(target.Stat.BattleFlagDic);
        var rage = arena.Left.NuqiSystem.CurNuqi;
        arena.Wait(0.1f);
        Assert.Equal("1", Assert.Single(target.Stat.BattleFlagDic).Value);
        // Three passes add their own number, and counted from 0 that is 0+1+2 = 3, the least this
        // accepts. Rage is expected to reach 10 at most, hence the Min.
        Assert.True(arena.Left.NuqiSystem.CurNuqi >= Math.Min(rage + 3, 10));
        arena.Wait(0.2f);
        // An eighth of the target's 1000 max hp, worked out inside the command: 1000/8 = 125.
        Assert.Equal("125", target.Stat.BattleFlagDic["b"]);
        Assert.False(target.Stat.BattleFlagDic.ContainsKey("c"));
    }

    [Fact]
    public void Who_is_interrupted_leaves_his_skill_unfinished()
    {
        var arena = new Arena();
        var (caster, enemy) = (arena.Role(arena.Left), arena.Role(arena.Right, 3));
        // The line is due at 0.3 and belongs to a skill instance, so that the interrupt at 0.1 has
        // a skill to break off.
        arena.Run(caster, enemy, """- {Time: 0.3, Key: set_flag, Cmd: "{Src: target, VarKey: hit, VarVal: 1}"}""", new BattleSkillInstance(arena.Battle));
        arena.Wait(0.1f);
        arena.Run(enemy, caster, """- {Time: 0, Key: interrupt, Cmd: "{Src: target}"}""", new BattleSkillInstance(arena.Battle));
        // Time is now 0.6, well past 0.3, so the missing flag can't be a matter of having looked
        // too early.
        arena.Wait(0.5f);
        Assert.Empty(enemy.Stat.BattleFlagDic);
    }

    [Fact]
    public void One_summon_too_many_and_the_first_has_to_go()
    {
        var arena = new Arena();
        var role = arena.Role(arena.Left);
        // The passes come 0.1 apart and LimitCount allows two, so the third pushes out the first.
        // A LifeTime of 60 rules out that the first dies of age within the test.
        arena.Run(role, null, """
            - For: 3
              Val: |-
                - {Time: "[&0.1*[%i%]&]", Key: summon, Cmd: "{Src: caster, RoleKey: mu_yuan, LifeTime: 60, SummonPos: 'caster,[%i%],0', LimitCount: 2}"}
            """);
        arena.Wait(0.15f);
        // Taken while the third is still to come, so that the first summon can be asked about
        // after it has been replaced.
        var first = role.Summon.SummonUnits[0];
        arena.Wait(0.5f);
        Assert.Equal((2, true), (arena.Left.FightingRoleList.Count(static unit => unit.Stat.IsSummon), first.Stat.IsDead));
    }

    [Fact]
    public void A_block_that_repeats_too_often_says_so()
    {
        var arena = new Arena();
        // The count still fits an int, so it is its size that is refused and not its spelling. The
        // exception comes out of Run, before the line at time 1 could be due.
        Assert.Throws<InvalidOperationException>(() => arena.Run(arena.Role(arena.Left), null, """
            - For: 2000000000
              Val: |-
                - {Time: 1, Key: heal, Cmd: "{Src: caster, Val: 1}"}
            """));
    }

    /// <summary>Each buff brings two more, and each pass fifty wooden kites.</summary>
    [Theory]
    [InlineData("""
        - Trigger: on_add_buff
          Val: |-
            - {Time: 0, Key: buff, Cmd: "{Src: caster, Buff: 攻速提升, Dur: 1, Level: 1}"}
            - {Time: 0, Key: buff, Cmd: "{Src: caster, Buff: 攻速提升, Dur: 1, Level: 1}"}
        - {Time: 0, Key: buff, Cmd: "{Src: caster, Buff: 攻速提升, Dur: 1, Level: 1}"}
        """)]
    [InlineData("""
        - Trigger: timer:0
          Val: |-
            - For: 50
              Val: |-
                - {Time: 0, Key: summon, Cmd: "{Src: caster, RoleKey: mu_yuan, LifeTime: 60, SummonPos: 'caster,0,0'}"}
        """)]
    public void What_grows_without_end_lets_the_battle_go_on(string script)
    {
        var arena = new Arena();
        var role = arena.Role(arena.Left);
        arena.Run(role, null, script);
        // This call has to come back at all: a battle that followed the growth to its end would
        // hang here.
        arena.Wait(1);
        // A second, harmless script shows that the battle still carries out new lines after the
        // flood.
        arena.Run(role, null, """- {Time: 0, Key: set_flag, Cmd: "{Src: caster, VarKey: a, VarVal: 1}"}""");
        arena.Wait(0.04f);
        Assert.Equal("1", role.Stat.BattleFlagDic["a"]);
        // Without a bound, two timer passes of fifty summons and the role himself would already
        // make 101.
        Assert.InRange(arena.Battle.RoleHelper.RoleList.Count, 1, 100);
    }

    [Fact]
    public void A_bad_line_leaves_the_others_alone_and_a_bad_script_says_so()
    {
        var arena = new Arena();
        var role = arena.Role(arena.Left);
        // The first line has an unknown key and the second a value that is no number. Both fail on
        // their own when run, and the third must still set its flag.
        arena.Run(role, null, """
            - {Time: 0, Key: nothing_like_that, Cmd: "{Src: caster}"}
            - {Time: 0, Key: heal, Cmd: "{Src: caster, Val: much}"}
            - {Time: 0, Key: set_flag, Cmd: "{Src: caster, VarKey: a, VarVal: 1}"}
            """);
        arena.Wait(0.04f);
        Assert.Equal("1", role.Stat.BattleFlagDic["a"]);
        // Here the script can't be read: one field name is misspelt, and the other script's time
        // is no number. Such mistakes come out of Run at once, unlike a bad command.
        Assert.ThrowsAny<Exception>(() => arena.Run(role, null, "- {Tme: 0, Key: heal}"));
        Assert.ThrowsAny<Exception>(() => arena.Run(role, null, "- {Time: soon, Key: heal, Cmd: '{Src: caster}'}"));
    }

    [Fact]
    public void Triggers_answer_their_event_until_their_buff_ends()
    {
        var arena = new Arena();
        var (role, enemy) = (arena.Role(arena.Left), arena.Role(arena.Right, 3));
        // Run gets this buff below, which ties the triggers to it: they answer while it lasts, and
        // "end" fires when it is over.
        var buff = role.Buff.AddBuff("judun", 1, 1, 1, role, true)!;
        // The on_hit block holds two entries on one line, parted only by a space, and both have to
        // run. The damage works out as 0-5 = -5.
        arena.Run(role, null, """
            - Trigger: on_hit
              Cond: "[%hp%][>]100"
              Val: "- {Time: 0, Key: damage, Cmd: '{Src: target, DamageVal: [&0-5&], DamageType: 1}'} - {Time: 0, Key: add_attr, Cmd: '{Src: caster, VarKey: hits, VarVal: 1}'}"
            - Trigger: end
              Val: |-
                - {Time: 0, Key: set_flag, Cmd: "{Src: caster, VarKey: ended, VarVal: 1}"}
            - Trigger: timer:0.3
              Val: |-
                - {Time: 0, Key: add_attr, Cmd: "{Src: caster, VarKey: ticks, VarVal: 1}"}
            """, buff);
        for (var i = 0; i < 2; i++)
        {
            role.Stat.BeHit(enemy, default, 10, 0, false, false, false);
            arena.Wait(0.1f);
        }
        Assert.Equal(2, role.Attr["hits"]);
        // Damage of -5 still costs 1, so two hits take the enemy from 1000 to 998 instead of
        // healing him.
        Assert.Equal(998, enemy.Stat.Hp);
        arena.Wait(1);
        Assert.Equal("1", role.Stat.BattleFlagDic["ended"]);
        var ticks = role.Attr["ticks"];
        // A timer of 0.3 fits three times into about one second, at 0.3, 0.6 and 0.9. The range
        // leaves room for one tick lost at the edges.
        Assert.InRange(ticks, 2, 3);
        // The buff is over, so neither this hit nor another second of time may move the two
        // counters.
        role.Stat.BeHit(enemy, default, 10, 0, false, false, false);
        arena.Wait(1);
        Assert.Equal((2, ticks), (role.Attr["hits"], role.Attr["ticks"]));
    }

    [Fact]
    public void Scripts_name_roles_and_points()
    {
        var arena = new Arena();
        var (caster, weak, enemy) = (arena.Role(arena.Left), arena.Role(arena.Left, 2, 1, hp: 500), arena.Role(arena.Right, 4, 0, key: "foe"));
        var cast = new BattleCastContext { CastRole = caster, TargetRole = enemy, TargetPos = new(1, 1) };
        Assert.Same(enemy, Who("target"));
        Assert.Same(caster, Who("b_source"));
        Assert.Same(weak, Who("c_minhp_teammate"));
        Assert.Null(Who("friend"));
        // The script isn't given the context "cast", yet the lookup through "cast" finds the
        // chosen friend afterwards. The choice is thus kept outside that context. With 500 hp
        // against 1000, the weak one comes first in the order.
        arena.Run(caster, enemy, "- {Time: 0, Key: select_friend, Cmd: '{Src: caster, SelRoleTag: friend, FilterRoleInfo: order_asc:hp}'}");
        arena.Wait(0.02f);
        Assert.Same(weak, Who("friend"));

        // Fixes the facing, so that a point given relative to the caster has one exact answer.
        caster.Transform.Rotation = Quaternion.Identity;
        Assert.Equal(new Vector2(-2, 0), At("cast_pos,0,1"));
        Assert.Equal(new Vector2(1, 1), At("des_pos"));
        Assert.Equal(new Vector2(-6, 0), At("base_point"));
        // Only the distance to the enemy is promised here, not the exact point.
        Assert.True(Vector2.Distance(At("safer_tag_pos"), enemy.Transform.Position) >= 2.5f);

        BattleRoleInstance? Who(string tag) => BattleConvertor.GetRoleInstance(arena.Battle, cast, tag);
        Vector2 At(string point) => BattleConvertor.GetTagPos(arena.Battle, cast, point, caster);
    }

    /// <summary>
    /// Steps apply from left to right: "count:2;order_desc:hp" first cuts to a and b and then turns
    /// them to "ba", where sorting first would give "dc". In select, a repeated index counts once,
    /// 5 ends at the last of four, -1 counts from the end, and -5 lies before the first and picks
    /// nobody. An unknown step leaves the list as it is.
    /// </summary>
    [Theory]
    [InlineData("", "abcd")]
    [InlineData("exclude_self:1", "bcd")]
    [InlineData("select:0,0,5", "ad")]
    [InlineData("select:-1", "d")]
    [InlineData("select:-5", "")]
    [InlineData("count:2;order_desc:hp", "ba")]
    [InlineData("order_asc:distance;count:1", "a")]
    [InlineData("role_key:c", "c")]
    [InlineData("has_buff:晕眩", "b")]
    [InlineData("manual:1", "")]
    [InlineData("whatever:1", "abcd")]
    public void Filters_narrow_a_list(string filter, string left)
    {
        var arena = new Arena();
        // Roles a to d stand at 0, 1, 2 and 3 with 100, 110, 120 and 130 hp. The filter looks from
        // a, who is therefore his own nearest.
        List<BattleRoleInstance> roles = [.. "abcd".Select((key, i) => arena.Role(arena.Left, i, 0, 100 + i * 10, key.ToString()))];
        roles[1].Buff.AddBuff("晕眩", 1, 1, 1, roles[0], true);
        Assert.Equal(left, string.Concat(BattleConvertor.FilterRoles(roles[0], roles, filter).Select(role => role.Key)));
    }

    [Fact]
    public void Flat_scripts_for_editors_and_back()
    {
        const string Script = """
            - {Time: 0, Key: heal, Cmd: '{Src: caster, Val: 5}'}
            - {Trigger: 'timer:2', Val: "- {Time: 0, Key: heal, Cmd: '{Src: caster, Val: 1}'}"}
            """;
        var flat = BattleAssetUtility.DeserializeToCmdList(Script, isInEditor: true)!;
        // In the editor's form a block is spread out: 0 is a plain command, 2 opens the trigger,
        // its inner line follows as another 0, and 3 closes it.
        Assert.Equal([0, 2, 0, 3], flat.Select(line => (int)line.SmType));
        Assert.Equal(("timer", "2"), (flat[1].TriggerKey, flat[1].TriggerArgv));
        var again = BattleAssetUtility.DeserializeToCmdList(BattleAssetUtility.SerializeCmds(flat), isInEditor: true)!;
        // Written out and read again, the flat list must agree in key, command and trigger, line
        // by line.
        Assert.Equal(flat.Select(line => (line.Key, line.Cmd, line.Trigger)), again.Select(line => (line.Key, line.Cmd, line.Trigger)));
    }

    [Fact]
    public void A_trigger_that_fails_keeps_neither_the_hit_nor_other_triggers_away()
    {
        var arena = new Arena();
        var (role, enemy) = (arena.Role(arena.Left), arena.Role(arena.Right, 3));
        arena.Run(role, null, """
            - Trigger: on_hit
              Cond: "[%damage%][>]5"
              Val: "- {Time: 0, Key: heal, Cmd: '{Src: caster, Val: 1}'}"
            - Trigger: on_hit
              Val: "- {Time: 0, Key: set_flag, Cmd: '{Src: caster, VarKey: hit, VarVal: 1}'}"
            """);
        role.Stat.BeHit(enemy, default, 10, 0, false, false, false);
        arena.Wait(0.1f);
        // The hit takes 10 of 1000. 991 would mean that the first trigger healed, and a missing
        // flag that it held up the second.
        Assert.Equal((990, "1"), (role.Stat.Hp, role.Stat.BattleFlagDic.GetValueOrDefault("hit")));
    }

    [Fact]
    public void Blocks_within_blocks_keep_their_lines_on_the_way_through_the_flat_form()
    {
        const string Script = """
            - Trigger: timer:2
              EditorShowStatement: Trigger
              TriggerKey: timer
              TriggerArgv: 2
              Val: |-
                - {For: 3, ForArgv: 3, Val: "- {Time: 0, Key: heal, Cmd: '{Src: caster, Val: 1}'}"}
            """;
        var flat = BattleAssetUtility.DeserializeToCmdList(Script, isInEditor: true)!;
        // Both passes write the same list, so the second one fails if SerializeCmds changes the
        // list it is given.
        for (var i = 0; i < 2; i++)
        {
            // Outside the editor a block keeps its content as text in Val, so the reader has to be
            // called once per level: trigger, repeat, line.
            var trigger = BattleAssetUtility.DeserializeToCmdList(BattleAssetUtility.SerializeCmds(flat), isInEditor: false)![0];
            var repeat = BattleAssetUtility.DeserializeToCmdList(trigger.Val, isInEditor: false)![0];
            var line = BattleAssetUtility.DeserializeToCmdList(repeat.Val, isInEditor: false)![0];
            Assert.Equal(("timer:2", "3", "heal"), (trigger.Trigger, repeat.For, line.Key));
        }
    }

    [Fact]
    public void Without_a_skill_its_variables_are_0()
    {
        var arena = new Arena();
        var role = arena.Role(arena.Left);
        Assert.Equal("0 0", BattleConvertor.ConvertRuntimeVar(arena.Battle, role, null, null, 1, "[%zhaoshi_var:x%] [%zhaoshi:is_spskill%]"));
    }

    [Fact]
    public void A_text_that_a_file_leaves_empty_is_empty()
    {
        // A YAML key with nothing after it stands for null. Read has to turn that into an empty
        // string, so that users of these texts get no null.
        var card = (CardAsset)BattleAssetLoader.Read("CardAsset/blank.yaml", "Name: 空\nFeature:\nCastCmds:");
        Assert.Equal(("空", "", ""), (card.Name, card.Feature, card.CastCmds));
    }
}

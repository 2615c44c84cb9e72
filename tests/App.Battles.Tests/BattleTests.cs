/*
 * Plays whole battles on the real battle screen and checks both what is shown and what the battle
 * logic behind it holds. Start opens the scenes through Open, sets up two teams and launches a
 * battle without waiting for it, so each test first waits for fighting or for a dialog. From there
 * the tests act as the player would, by cards, taps and switches, or reach through FakeLogicV2
 * into the running battle to force a situation. The close callback that Open registers fills the
 * field over, which tells how a battle was left.
 */
using Engine;
using K7;
using K7.Battle.FakeBattleServer;
using K7.BattleGUI;
using K7.BattleSystem;
using K7.BattleSystem.ServerShared;
using K7.GameMap;
using KXProtoBuf;
using MLib.Files;

namespace App.Battles.Tests;

/// <summary>Whole battles on the screen, with the rules and the calls that they have in the game.</summary>
[Collection(WholeGame.Tests)]
public sealed class BattleTests(WholeGame game)
{
    /// <summary>
    /// Two enemies, parted by "||", each a role key with its level after "--". The first test
    /// counts on exactly 2 figures on team 1.
    /// </summary>
    private const string Easy = "BattlePve#test:shanfei_dao--1||shanfei_gong--1";

    /// <summary>
    /// Null until the close callback runs. Open sets it back to null, so a test that opens several
    /// battles never reads the result of the previous one.
    /// </summary>
    private (bool IsWin, BattleResultInfo? Result)? over;

    [Fact]
    public void A_battle_goes_from_the_first_card_to_the_result()
    {
        // Start returns before anything has begun, so the next wait is what makes the counts below
        // meaningful: 4 heroes from the default team, 2 enemies from the key.
        var screen = Start(Easy);
        Assert.True(game.Within(20, screen.IsBattling), $"The battle didn't begin: {string.Join("\n", game.Errors)}");
        Assert.Equal((4, 2), (Standing(0), Standing(1)));

        // A card asks where it shall go before it is played.
        var card = game.World.Scenes.All<CardItem>().First(card => card.CardInfo is { Type: BattleCardType.RoleSubCard } && !card.m_CardHandComponent.IsDisabled);
        // The card is selected directly instead of being tapped, so this test doesn't depend on
        // where the hand lies on the screen.
        card.SelectCard(default!);
        Assert.True(game.Within(10, () => BattleController.I!.Asked != BattleController.CastIndicator.Disable), "Nobody asked where the card goes");
        // On a full field the battle says who would have to leave.
        screen.DoShowPreviewArrow(screen.RoleInfoDic.Values.First(static role => role is { Tid: 0, Key: "qi_ye" }).Id, "(-9, 0, 3)");
        Assert.True(game.Within(1, () => BattleController.I!.m_TipsText.Text.Contains("祁野会下来歇着", StringComparison.Ordinal)), BattleController.I!.m_TipsText.Text);

        // Nobody plays from here on: the switch hands team 0 to the computer, and fourfold speed
        // brings the end within the limit.
        BattleController.I!.m_AutoBattleToggle.IsOn = true;
        screen.SetTimeScale(4, true);
        Assert.True(game.Within(60, () => screen.WinTeamId >= 0), "Nobody won");
        Assert.Equal(0, screen.WinTeamId);
        game.LeaveBattle();
        // The result reaches the field through the close callback only after the battle is left,
        // so it is awaited before its value is read.
        Assert.True(game.Within(5, () => over is not null), "Nobody was told");
        Assert.True(over!.Value.IsWin);
        Assert.Empty(game.Errors);

        // Counts a role only if some view on the screen is bound to it. A role that exists in the
        // data but has no figure doesn't count.
        int Standing(int team) => screen.RoleInfoDic.Values.Count(role => role.Tid == team && game.World.Scenes.All<BattleRoleView>().Any(view => view.RoleInfo == role));
    }

    /// <summary>A switch that lights up only later is pressed by then, which turns it off.</summary>
    [Fact]
    public void Whoever_left_a_switch_on_sees_it_on_from_the_first_frame()
    {
        // The hook is static and outlives this test, so its old value is kept here and put back in
        // the finally block.
        var hasUnlocked = BattleController.HasUnlockedSpeed;
        BattleController.HasUnlockedSpeed = static () => true;
        try
        {
            var screen = Start(Easy);
            // Has to come after Start, because Open deletes all preferences, and before the first
            // wait, because the switches are watched from there on.
            game.World.Preferences.Set("AutoBattle", 1);
            game.World.Preferences.Set("SpeedUp", 1);
            Toggle[] switches = [BattleController.I!.m_AutoBattleToggle, BattleController.I.m_SpeedUpBattleToggle];
            var off = 0;
            Assert.True(game.Within(20, () =>
            {
                // Runs at each check of the wait, not once at the end, so a switch that is visible
                // but off for only a moment still adds to the sum and fails the test.
                off += switches.Count(static one => one is { IsActive: true, IsOn: false });
                return screen.IsBattling();
            }));
            Assert.Equal(0, off);
            // The switches must have taken effect as well as look pressed: the player's team is
            // led by the computer and time runs at 1.5.
            Assert.Equal((true, 1.5f), (screen.GetControlTeam()!.IsAI, game.World.Time.Scale));
            screen.EndBattle();
        }
        finally
        {
            BattleController.HasUnlockedSpeed = hasUnlocked;
        }
    }

    [Fact]
    public void The_master_of_a_tower_speaks_before_he_fights_and_when_he_is_hurt()
    {
        // The key names a floor instead of listing enemies, and the battle opens with a dialog
        // that holds it.
        var screen = Start("BattlePve#InfiniteTower:10");
        Assert.True(game.Within(30, game.IsOpen<SimpleDialogUI>), $"He didn't speak: {string.Join("\n", game.Errors)}");
        var battle = FakeLogicV2.Instance.GetBattleTask()!.Battle;
        // The pass that was under way comes to its end.
        game.Wait(0.5f);
        // Read only after the half second above. Read earlier, a pass still under way could move
        // the time on and the comparison after the next wait would fail.
        var time = battle.BattleTime;
        game.Wait(0.3f);
        Assert.Equal((true, time), (battle.IsPause, battle.BattleTime));

        // Each check taps the dialog on if it is open, however many lines it has. Once it is
        // closed the lookup gives null and nothing is tapped. The battle must then be unpaused and
        // its time must really move.
        Assert.True(game.Within(10, () =>
        {
            if (UIManager.Instance.GetWindow<SimpleDialogUI>() is { } dialog)
                game.World.Tap(dialog.m_BlackBg);
            return !battle.IsPause && battle.BattleTime > time;
        }), "The battle didn't go on");
        // Life is set in the logic itself, so he counts as badly hurt without anyone having to
        // strike him down to that point.
        BattleLogic.GetTeam(battle, 1)!.RoleList[0].Stat.Hp = 1;
        // Any toast with a full-width colon passes. While there has been no toast the comparison
        // is with null and the wait goes on.
        Assert.True(game.Within(10, () => game.LastToast?.Contains('：') == true), "He didn't complain");
        Assert.Empty(game.Errors);
        screen.EndBattle();
    }

    [Fact]
    public void A_master_who_becomes_angry_has_as_much_life_as_before()
    {
        var screen = Start("BattlePve#test:duan_bei--20");
        Assert.True(game.Within(20, screen.IsBattling), $"The battle didn't begin: {string.Join("\n", game.Errors)}");
        var master = BattleLogic.GetTeam(FakeLogicV2.Instance.GetBattleTask()!.Battle, 1)!.RoleList[0];
        // Two fifths of his life: with a maximum of 1000 this is 400, or 0.4 of the bar, which is
        // the upper bound checked below.
        master.Stat.Hp = master.Attr.MaxHp * 2 / 5;
        // The view is found once, by id, while he still has his first shape. Its key is then
        // expected to change, so the same view must carry on with the new shape.
        var view = game.World.Scenes.All<BattleRoleView>().Single(view => view.Uid == master.Id);
        Assert.True(game.Within(10, () => view.RoleKey == "duan_bei_nu"), "He didn't become angry");
        game.Wait(0.1f);
        // A range and not an exact value, since the heroes may go on striking him. A bar that was
        // filled up by the change would show 1 and fail.
        Assert.InRange(view.m_RoleStatBar!.m_HpBar.HpBar.Amount, 0.1f, 0.4f);
        Assert.Empty(game.Errors);
        screen.EndBattle();
    }

    [Fact]
    public void Who_leaves_his_first_field_empty_is_told_what_to_do()
    {
        // No card is played in this test, so the player's side of the field stays empty until the
        // dialog comes.
        var screen = Start("BattlePve#InfiniteTower:1");
        Assert.True(game.Within(40, game.IsOpen<SimpleDialogUI>), $"Nobody said a word: {string.Join("\n", game.Errors)}");
        var battle = FakeLogicV2.Instance.GetBattleTask()!.Battle;
        game.Wait(0.5f);
        Assert.True(battle.IsPause);
        // Taps through the dialog as long as it is open; the battle must be released once the
        // player has read it.
        Assert.True(game.Within(10, () =>
        {
            if (UIManager.Instance.GetWindow<SimpleDialogUI>() is { } dialog)
                game.World.Tap(dialog.m_BlackBg);
            return !battle.IsPause;
        }), "The battle didn't go on");
        Assert.Empty(game.Errors);
        screen.EndBattle();
    }

    [Fact]
    public void Heroes_go_where_the_player_points_and_strike_whom_he_points_at_while_time_stands_still()
    {
        // The team has a single hero and no other cards, so the picks below can only mean her.
        var screen = Start("BattlePve#test:shanfei_dao--30||shanfei_gong--30", new() { Roles = [new("mo_zhezhi", 20)] });
        Assert.True(game.Within(20, screen.IsBattling));
        var battle = FakeLogicV2.Instance.GetBattleTask()!.Battle;
        var hero = screen.RoleInfoDic.Values.Single(role => role is { Tid: 0, Key: "mo_zhezhi" });
        // Heroes wait on the bench until their card is played, which is what the next step
        // changes.
        Assert.Equal(BattleRoleState.OnBench, hero.State);

        Pick(BattleCardType.RoleSubCard);
        Assert.True(game.Within(5, () => BattleController.I!.Asked == BattleController.CastIndicator.SelectPoint), "Nobody asked where");
        var place = new Vector3(-3, 0, 1);
        // The tap goes to pixels, so the point on the field is projected through the main camera.
        // Cards are projected through the camera of the hand instead, as in Pick.
        game.World.Tap((Vector2)Camera.Main!.ToScreen(place));
        Assert.True(game.Within(5, () => hero.State == BattleRoleState.IsFighting), "She didn't come");
        // Up to 2 units away is accepted, since she may already have moved towards an enemy when
        // this is read.
        Assert.InRange(Vector3.Distance(hero.PositionVec3, place), 0, 2);

        // Set in the logic before the card is looked for, because Pick takes only a card that
        // isn't disabled.
        BattleLogic.GetPlayerTeam(battle)!.NuqiSystem.CurNuqi = 10;
        Pick(BattleCardType.RoleAoyiCard);
        Assert.True(game.Within(5, () => BattleController.I!.Asked == BattleController.CastIndicator.SelectEnemy), "Nobody asked whom");
        // The tip has to announce eight times her DPS as the logic reckons it: a DPS of 50 would
        // have to appear as 400.
        var blow = $"{8 * BattleLogic.GetPlayerRole(battle, "mo_zhezhi")!.Attr.DPS}";
        Assert.True(game.Within(2, () => BattleController.I!.m_TipsText.Text.Contains(blow)), $"She strikes with {blow}, but {BattleController.I!.m_TipsText.Text}");
        // The nearest enemy who is fighting; MinBy would give null if there were none, and the
        // next line would throw.
        var enemy = screen.RoleInfoDic.Values.Where(role => role is { Tid: 1, State: BattleRoleState.IsFighting }).MinBy(role => Vector2.Distance(role.Position, hero.Position))!;
        // Life is noted before the tap, so that the blow can be told by any loss after it.
        var life = enemy.Hp;
        // Aims one unit above the enemy's position, at the body and not at the ground below it.
        game.World.Tap((Vector2)Camera.Main.ToScreen(enemy.PositionVec3 + Vector3.Up));
        Assert.True(game.Within(5, () => game.World.Time.Scale == 0), "Time went on");
        // Two clocks are checked: the scale of the world is 0, and the battle's own time must not
        // move during the 0.3 seconds below either.
        var time = battle.BattleTime;
        Assert.True(battle.IsInBulletTime());
        Assert.NotEmpty(game.World.Scenes.All<BattleBulletTimeScreen>());
        game.Wait(0.3f);
        Assert.Equal(time, battle.BattleTime);
        // Both have to recover. The scale alone could return to 1 while the battle itself still
        // stood.
        Assert.True(game.Within(5, () => game.World.Time.Scale == 1 && battle.BattleTime > time), "Time stood still for ever");
        Assert.True(game.Within(5, () => enemy.Hp < life), "She missed");
        Assert.Empty(game.World.Scenes.All<BattleBulletTimeScreen>());
        Assert.Empty(game.Errors);
        screen.EndBattle();

        // Waits until the player's hand has a usable card of this type, then taps it. The card is
        // assigned inside the condition, so what is tapped is the very card that ended the wait.
        void Pick(BattleCardType type)
        {
            CardItem? card = null;
            Assert.True(game.Within(20, () => (card = game.World.Scenes.All<CardItem>().FirstOrDefault(
                card => card.CardInfo is { Tid: 0 } info && info.Type == type && !card.m_CardHandComponent.IsDisabled)) is not null), $"No {type}");
            // The position is read only after this second, so a card that was still moving into
            // the hand is tapped where it has come to rest.
            game.Wait(1);
            game.World.Tap((Vector2)BattleController.I!.m_CardUICamera.ToScreen(card!.Transform.Position));
        }
    }

    /// <summary>
    /// Scripts share one Lua state, in which the start function of a script stays behind after
    /// loading. A script that can't be found must lead to an error and not to a call of that old
    /// function.
    /// </summary>
    [Fact]
    public void A_battle_whose_script_is_missing_doesnt_get_that_of_an_earlier_one()
    {
        game.Clear();
        game.Wait(0.1f);
        var scripts = Solo<IBattleLuaRuntime>.One!;
        scripts.LoadLua("BossMode", "", null!);
        // Proves first that an old start function is really there. Without it the rest of the test
        // would pass for no reason.
        Assert.True(game.Within(5, () => BVSimulator.Lua.BattleLuaRuntime.Instance.CallLuaIsCondition("return start ~= nil and BattleLogic ~= nil")));
        scripts.LoadLua("nobody", "start", null!);
        game.Until(() => game.Errors.Count > 0);
        // Exactly one error, and it names the missing script; a second one, such as from running
        // what was left behind, would fail here.
        Assert.Contains("nobody", Assert.Single(game.Errors));
        game.Errors.Clear();
    }

    /// <summary>What a developer has sent is read before what was shipped.</summary>
    [Theory]
    [InlineData("BattleLogic.Pause(args.battle) error('断')")]
    [InlineData("BattleLogic.AddTimerTrigger(args.battle, 0, function() BattleLogic.Pause(args.battle) error('断') end)")]
    [InlineData("util.coroutine_call(function() BattleLogic.Pause(args.battle) await(LuaBridge.Wait, 0.1) error('断') end)()")]
    public void A_battle_that_its_script_holds_goes_on_when_the_script_breaks_off(string start)
    {
        // The three cases pause the battle and then break off at different points: in start
        // itself, in a timer's callback, and in a coroutine after it has waited. None of them
        // resumes the battle.
        var pack = KXEngineEnv.InManualHotPatchFolder(KXEngineEnv.CELuaABName);
        var script = $"\nfunction start() {start} end";
        // The pack is a dictionary from script path to UTF-8 bytes, serialized first and
        // compressed second. The path must be that of BossMode, so that this text is read in place
        // of the shipped script.
        pack.WriteAllBytes(KXPackToolEx.DeflateZip_EasyDes(DirectProtoBufTools.Serialize(
            new Dictionary<string, byte[]> { ["/lua/Battle/BossMode.lua"] = System.Text.Encoding.UTF8.GetBytes(script) })));
        // Switched on before the battle starts and off again in the finally block, where the pack
        // is deleted too. Otherwise later battles would read the broken script.
        HotPatchTestConfig.ManualHotPatchEnabled = true;
        try
        {
            var screen = Start(Easy);
            Assert.True(game.Within(20, screen.IsBattling));
            var battle = FakeLogicV2.Instance.GetBattleTask()!.Battle;
            // As on a journey, a story waits for its end.
            K7.GameMap.LuaExecutor.ExecuteLuaString("function on_trigger() await(LuaBridge.Wait, 60) end", new(), null, triggerOrLoad: true);
            battle.StartLuaScript("BossMode");
            // Waits for the script's own error, so the pause has already happened when the time is
            // read in the next line.
            game.Until(() => game.Errors.Exists(static line => line.Contains("Battle/BossMode.lua:2: 断")));
            var time = battle.BattleTime;
            Assert.True(game.Within(5, () => battle.BattleTime > time), "It stands still");
            game.Errors.Clear();
            screen.EndBattle();
        }
        finally
        {
            HotPatchTestConfig.ManualHotPatchEnabled = false;
            File.Delete(pack);
        }
    }

    [Fact]
    public void Whoever_runs_a_script_of_a_battle_can_wait_for_its_answer()
    {
        game.Clear();
        game.Wait(0.1f);
        // Complete runs the world until the task has its result. A plain wait on the task would
        // block the thread that has to move it on.
        var helper = game.World.Complete(BVSimulator.Lua.BattleLuaRuntime.Instance.Helper());
        Assert.Equal("left", game.World.Complete(helper.RunAsyncContent("return 'left'", "first")));

        // Not completed here on purpose: the script hands its callback to the global later and
        // stays parked until that is called.
        var waits = helper.RunAsyncContent("await(function(callback) later = callback end) return 'right'", "second");
        // While the second script waits, a third is turned away with an empty answer and an error.
        // The tuple is evaluated from left to right, so the id is read after the refusal and must
        // still be that of the second.
        Assert.Equal(("", "second"), (game.World.Complete(helper.RunAsyncContent("return 'left'", "third")), helper.GetCurrentEventUUID()));
        Assert.Contains("另一个lua", Assert.Single(game.Errors));
        // Calls the stored callback, which lets the second script run on to its return.
        helper.DoExecute("later()");
        Assert.Equal("right", game.World.Complete(waits));

        // One that fails holds nobody up.
        Assert.Throws<ScriptError>(() => game.World.Complete(helper.RunAsyncContent("nonsense nonsense", "fourth")));
        // The failed script must have given up its place; if it still held it, this one would be
        // turned away like the third above.
        Assert.Equal("left", game.World.Complete(helper.RunAsyncContent("return 'left'", "fifth")));
        game.Errors.Clear();
    }

    [Fact]
    public void Battles_write_nothing_where_the_game_was_started()
    {
        // A bare name, so it is looked up in the current directory, where a log written with a
        // relative path would land.
        const string Log = "__GameLog.txt";
        // Deleting a file that isn't there does nothing, so the test also works on a first run.
        File.Delete(Log);
        FakeLogicV2.Instance.Init();
        Assert.False(File.Exists(Log));
    }

    [Fact]
    public void Who_gives_up_has_lost()
    {
        var screen = Start(Easy);
        Assert.True(game.Within(20, screen.IsBattling));
        game.Tap(BattleController.I!.m_GiveUpButton);
        Assert.Equal("是否放弃战斗？", game.Question);
        // Refusing must leave the battle running, and the button must be able to ask a second
        // time.
        game.Answer(confirm: false);
        Assert.True(screen.IsBattling());

        game.Tap(BattleController.I.m_GiveUpButton);
        game.Answer(confirm: true);
        // Giving up makes team 1 the winner. This is awaited before the battle is left, since the
        // callback reports the result from then on.
        Assert.True(game.Within(5, () => screen.WinTeamId == 1), "The battle went on");
        game.LeaveBattle();
        Assert.False(over!.Value.IsWin);
        Assert.Empty(game.Errors);
    }

    /// <summary>The window is dragged, or the laptop sleeps.</summary>
    [Fact]
    public void The_end_is_told_however_long_a_frame_takes()
    {
        var screen = Start(Easy);
        Assert.True(game.Within(20, screen.IsBattling));
        var task = FakeLogicV2.Instance.GetBattleTask()!;
        task.Battle.ForceBattleOver(true);
        // The clock leaps ten seconds after the battle was ended but before the screen has heard
        // of it, so the news has to survive one very long frame.
        game.Clock.Advance(10);
        Assert.True(game.Within(5, () => screen.WinTeamId == 0), "Nobody heard of it");
        // Knowing the winner isn't enough; the panel that lets the player leave must open too.
        game.Until(() => BattleController.I!.m_OverPanel.IsActive);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_battle_waits_while_the_player_is_away_and_ends_with_its_screen()
    {
        var screen = Start(Easy);
        Assert.True(game.Within(20, screen.IsBattling));
        var task = FakeLogicV2.Instance.GetBattleTask()!;
        game.World.App.SetFocus(false);
        // Gives the loss of focus a moment to reach the battle before its time is noted.
        game.Wait(0.1f);
        var time = task.Battle.BattleTime;
        game.Wait(0.5f);
        Assert.Equal(time, task.Battle.BattleTime);
        game.World.App.SetFocus(true);
        Assert.True(game.Within(10, () => task.Battle.BattleTime > time), "It stands still for good");

        // Only the screen is destroyed and EndBattle isn't called, so the task has to be stopped
        // by the screen's own end.
        screen.Owner.Destroy();
        game.Wait(0.1f);
        Assert.True(task.IsStoped, "Nobody sees it, but it goes on");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_question_whether_to_give_up_goes_with_the_battle()
    {
        var screen = Start(Easy);
        Assert.True(game.Within(20, screen.IsBattling));
        game.Tap(BattleController.I!.m_GiveUpButton);
        Assert.Equal("是否放弃战斗？", game.Question);
        // The battle ends while the question is still open and unanswered.
        FakeLogicV2.Instance.GetBattleTask()!.Battle.ForceBattleOver(true);
        game.Until(() => BattleController.I!.m_OverPanel.IsActive);
        // An answer given now would come too late, so the question must be gone by the time the
        // result is shown.
        Assert.Null(game.Question);
        game.LeaveBattle();
        Assert.True(over!.Value.IsWin);
    }

    [Fact]
    public void A_battle_that_is_started_anew_hears_nothing_of_the_one_before()
    {
        var screen = Start(Easy);
        Assert.True(game.Within(20, screen.IsBattling));
        var time = screen.FieldInfo!.Time;
        // Makes sure that the first battle really sends news, so that there is something the
        // second one could wrongly hear.
        Assert.True(game.Within(5, () => screen.FieldInfo.Time > time));
        // Its last words wait to be handed on.
        FakeLogicV2.Instance.GetBattleTask()!.Battle.ForceBattleOver(false);
        screen.EndBattle();
        // The same screen is used again without Open, so nothing but EndBattle and StartBattle
        // clears away the first battle.
        screen.StartBattle(Easy, "").Forget();
        game.World.Step(0.021f);
        Assert.True(game.Within(10, () => screen.FieldInfo.Time > 0.5f && screen.RoleViewDic.Count > 0));
        // The second battle is still undecided, which is -1. The forced defeat of the first would
        // show up here as a winner.
        Assert.Equal(-1, screen.WinTeamId);
        Assert.Empty(game.Errors);
        screen.EndBattle();
    }

    [Fact]
    public void A_battle_can_be_watched_again_to_its_end_or_left()
    {
        var screen = Start(Easy);
        Assert.True(game.Within(20, screen.IsBattling));
        BattleController.I!.m_AutoBattleToggle.IsOn = true;
        screen.SetTimeScale(4, true);
        Assert.True(game.Within(60, () => screen.WinTeamId >= 0));
        // The record is taken from the finished task before Open replaces the scenes and the
        // screen.
        var record = DirectProtoBufTools.Serialize(FakeLogicV2.Instance.GetBattleTask()!.GetRecordData()!.Data);

        screen = Open();
        screen.PlayRecord(record, 0).Forget();
        Assert.True(game.Within(20, () => Fighting() > 2), $"Nobody fought: {string.Join("\n", game.Errors)}");
        game.Wait(1);
        // Whoever watches can't interfere.
        game.World.Scenes.All<CardItem>()[0].SelectCard(default!);
        // The battle was only required to end above, but the replay must end with a victory for
        // team 0.
        Assert.True(game.Within(60, () => screen.WinTeamId == 0), "It had no end");
        game.LeaveBattle();
        Assert.True(over!.Value.IsWin);

        screen = Open();
        screen.PlayRecord(record, 0).Forget();
        Assert.True(game.Within(20, () => Fighting() > 2));
        // No question is answered here: during a replay the button leaves at once, and leaving
        // early counts as not won.
        game.Tap(BattleController.I!.m_GiveUpButton);
        Assert.True(game.Within(5, () => over is not null), "It couldn't be left");
        Assert.False(over!.Value.IsWin);
        Assert.Empty(game.Errors);

        int Fighting() => screen.RoleInfoDic.Values.Count(role => role.State == BattleRoleState.IsFighting);
    }

    /// <summary>
    /// Launches a battle on a fresh screen and returns without waiting for it. Callers wait for
    /// IsBattling or for a dialog. Without a team of their own they get four heroes of level 20 and
    /// four cards.
    /// </summary>
    private BattleView Start(string key, ClientTeamInfo? team = null)
    {
        var screen = Open();
        // The second team gets only its number and the computer as its leader; who fights for it
        // comes from the key.
        screen.CreateTeam(
            team ?? new()
            {
                TeamId = 0, TeamLevel = 20,
                Roles = [new("shi_pan", 20), new("mo_zhezhi", 20), new("qi_ye", 20), new("wen_sheng", 20)],
                Cards = [new("huichun", 3), new("fenghuo", 3), new("polu", 3), new("qingxin", 1)],
            },
            new() { TeamId = 1, IsAI = true });
        screen.StartBattle(key, "").Forget();
        return screen;
    }

    /// <summary>
    /// Gives an empty battle screen. The first scene replaces what was open and the second is added
    /// to it; the screen is looked up only after both have loaded.
    /// </summary>
    private BattleView Open()
    {
        // Choices of earlier battles would play this one.
        game.World.Preferences.DeleteAll();
        over = null;
        game.Clear();
        _ = game.World.Scenes.Load("Assets/Scenes/BattleScenes/Level01_Mansion").Result;
        _ = game.World.Scenes.Load("Assets/Scenes/ABScenes/BattleScene", add: true).Result;
        var screen = BattleView.I!;
        screen.SetBattleCloseEvent((isWin, result) => over = (isWin, result));
        return screen;
    }
}

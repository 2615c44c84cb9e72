using Engine;
using K7.GameMap;
using K7.ServerAPI;
using K7Engine.Runtime.Event;
using KXProtoBuf;
using MLib.Files;

namespace App.Stories.Tests;

/// <summary>The scripts that the lobby and its windows start, with a player who taps his way through.</summary>
[Collection(WholeGame.Tests)]
public sealed class ScriptTests(WholeGame game)
{
    private const string Folder = "Assets/BuildSource/lua/";

    /// <summary>Scripts choose at random what they say; here they take one after the other.</summary>
    private const string InTurn = "local n = 0 math.random = function(most) n = n % most + 1 return n end";

    private static readonly string[] journeys = ["yuchi", "tingyu", "changguai", "qianji", "yumo"];

    [Fact]
    public void The_first_visit_tells_its_story_once()
    {
        var player = game.NewPlayer();
        Assert.True(Play("system_triggers/on_enter_game_lobby", 0) > 5);
        Assert.NotNull(player.GetMark("hint_lobby"));
        Assert.Equal(0, Play("system_triggers/on_enter_game_lobby", 0));
        Assert.Empty(UIManager.Instance.GetAllWindowList());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_a_developer_sent_comes_before_what_was_shipped()
    {
        const string Script = "system_triggers/on_enter_shop";
        var pack = KXEngineEnv.InManualHotPatchFolder(KXEngineEnv.CELuaABName);
        var scripts = new Dictionary<string, byte[]> { [$"/lua/{Script}.lua"] = "return '新'"u8.ToArray() };
        pack.WriteAllBytes(KXPackToolEx.DeflateZip_EasyDes(DirectProtoBufTools.Serialize(scripts)));
        HotPatchTestConfig.ManualHotPatchEnabled = true;
        Assert.Equal("新", LuaExecutor.DoFileSimple<string>(Script));
        HotPatchTestConfig.ManualHotPatchEnabled = false;
        File.Delete(pack);
        Assert.Null(LuaExecutor.DoFileSimple<string>(Script));
    }

    [Theory]
    [InlineData("system_triggers", 1)]
    [InlineData("story", 3)]
    [InlineData("chat_heros", 4)]
    [InlineData("currency", 1)]
    [InlineData("bonus", 1)]
    public void Every_script_comes_to_its_end_whatever_is_answered(string folder, int times)
    {
        var player = game.NewPlayer();
        game.World.Complete(GameHostApiCtrl.Current!.UnlockAllInfiniteTowerForTest());
        foreach (var journey in journeys)
            player.RoguelikeData.Achievement[journey + "_3"] = "1";
        LuaExecutor.DoString(InTurn);
        var scripts = game.World.Assets.Open.SelectMany(bundle => bundle.Keys).Where(key => key.StartsWith($"{Folder}{folder}/", StringComparison.Ordinal)).ToList();
        Assert.NotEmpty(scripts);
        foreach (var script in scripts)
        {
            for (var time = 0; time < times; time++)
                Play(script[Folder.Length..], script.EndsWith("on_enter_pvp.lua", StringComparison.Ordinal) ? 5 : time);
            Assert.True(game.Errors.Count == 0, $"{script}: {string.Join("\n", game.Errors)}");
        }
        Assert.DoesNotContain(UIManager.Instance.GetAllWindowList(), window => window is not PopInfo);
    }

    [Theory]
    [InlineData(0, typeof(LeitaiPanel))]
    [InlineData(2, typeof(RankRankingPanel))]
    [InlineData(3, typeof(RankRecordPanel))]
    [InlineData(4, typeof(RankRecordPanel))]
    public void The_ways_to_the_arena_begin_with_a_question(int answer, Type window)
    {
        game.NewPlayer();
        Play("system_triggers/on_enter_pvp", answer);
        game.Wait(0.5f);
        Assert.Contains(UIManager.Instance.GetAllWindowList(), open => open.GetType() == window);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_leaves_in_the_middle_of_a_story_hears_no_more_of_it()
    {
        var player = game.NewPlayer();
        LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_game_lobby");
        game.Until(() => game.IsOpen<SimpleDialogUI>());
        GameEventManager.Instance.Send(ClientEventID.Logout);
        UIManager.Instance.CloseAllWindows();
        game.Wait(0.5f);
        // After some tests there is a title to return to.
        Assert.DoesNotContain(UIManager.Instance.GetAllWindowList(), open => open is not LoginPanel);
        // The next time it begins anew.
        Assert.Null(player.GetMark("hint_lobby"));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_script_that_breaks_off_gives_the_screen_back()
    {
        game.NewPlayer();
        LuaExecutor.DoString("LuaBridge.SetBlack(true) LuaBridge.SetBlack(true)");
        Assert.Equal(["SetBlack调用顺序错误"], game.Errors);
        // Small talk is none of its business.
        LuaExecutor.DoString<string>("error('断')");
        Assert.True(game.IsOpen<LoadingPanelUI>());
        LuaExecutor.DoString("error('断')");
        Assert.False(game.IsOpen<LoadingPanelUI>());
        game.Errors.Clear();
    }

    [Fact]
    public void A_mistake_elsewhere_leaves_the_story_on_the_screen()
    {
        const string Story = "story/beipo_1";
        game.NewPlayer();
        var whole = Play(Story, 0);
        LuaExecutor.DoString("LuaBridge.SetBlack(true) LuaBridge.Wait(0.2, function() error('断') end)");
        Assert.Equal(whole, Play(Story, 0));
        Assert.False(game.IsOpen<LoadingPanelUI>());
        Assert.NotEmpty(game.Errors);
        // One that takes its picture away doesn't leave an empty one.
        LuaExecutor.DoString("LuaBridge.Wait(0.2, function() LuaExecutor.ReportError('断') end)");
        Play(Story, 0);
        Assert.DoesNotContain(UIManager.Instance.GetAllWindowList(), open => open is not PopInfo);
        game.Errors.Clear();
    }

    [Fact]
    public void A_name_that_nobody_gives_lets_the_story_go_on()
    {
        var player = game.NewPlayer();
        LuaExecutor.DoString("util.coroutine_call(function() await(LuaBridge.SetZazurarName, '名字') mark('after_name') end)()");
        game.Wait(0.3f);
        game.Window<InputMessagePanel>().Close();
        game.Until(() => player.GetMark("after_name") is not null);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(4)]
    public void Only_a_full_deck_looks_for_an_opponent(int skills)
    {
        var player = game.NewPlayer();
        // The ranked formation counts, and no other.
        player.SetDeckSkillCards(0, []);
        player.SelectedRankTeamIndex = 1;
        player.SetDeckRoleCards(1, [.. player.GetDeckRoleCards(0)]);
        player.SetDeckSkillCards(1, [.. Enumerable.Repeat("huichun", skills)]);
        Play("system_triggers/on_enter_pvp", 1, 0);
        Assert.Equal(skills == 4, game.IsOpen<MatchingPanel>());
        Assert.Equal(skills < 4 ? "卡组不足4张，无法进行论剑！" : null, game.Question);
        if (skills == 4)
            game.Tap(game.Window<MatchingPanel>().m_CancelButton);
        game.Until(() => !game.IsOpen<MatchingPanel>());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Scripts_remember_what_they_like_under_any_name()
    {
        var player = game.NewPlayer();
        Play("system_triggers/on_play_lobby_music", 0);
        var seen = player.GetKeyValues("seen");
        // Older games kept it without a beginning.
        game.World.Complete(GameHostApiCtrl.Current!.SetKeyValues("s_box", "3"));
        LuaExecutor.DoString("util.coroutine_call(function() assert(not marked('seen')) mark('seen', '壶') mark('story_shandao_jiu') end)()");
        game.Until(() => player.GetMark("story_shandao_jiu") is not null);
        Assert.True(LuaExecutor.DoString<bool>("return marked('seen') == '壶' and marked('s_box') == '3' and not marked('letter_久违')"));
        Assert.Equal(seen, player.GetKeyValues("seen"));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Scripts_learn_the_player_s_places()
    {
        game.NewPlayer();
        LuaExecutor.DoString("""
            LuaBridge.GetLeitaiRank(function(place) arena = place end)
            LuaBridge.GetMyRankUser(function(user) name = user.Name end)
            LuaBridge.GetRankRanking(function(place) ranked = place end)
            """);
        game.Until(() => LuaExecutor.DoString<bool>("return arena ~= nil and name ~= nil and ranked ~= nil"));
        Assert.True(LuaExecutor.DoString<bool>("return arena >= 1 and arena < 9999 and tonumber(ranked) >= 1"));
        Assert.True(LuaExecutor.DoString<bool>("local info = LuaBridge.GetRoguelikeInfo() return info.RougelikeTotal == 5 and info.AchieveCount == 0"));
        Assert.Empty(game.Errors);
    }

    /// <summary>Runs a script to its end and tells how many lines it had.</summary>
    /// <param name="answers">Which one the player gives to each question, or the last of fewer; the last of these to all that follow.</param>
    private int Play(string script, params int[] answers)
    {
        var (lines, isOver, next) = (0, false, new Queue<int>(answers));
        LuaExecutor.ExecuteLuaFileSimple(script, () => isOver = true, new Dictionary<string, object> { ["bonus"] = new BonusShowInfo { Name = "元宝" } });
        game.Until(
            () =>
            {
                lines += isOver ? 0 : Answer(next);
                return isOver;
            },
            mostSeconds: 300);
        return lines;
    }

    /// <summary>1 when a line was read.</summary>
    private int Answer(Queue<int> next)
    {
        if (UIManager.Instance.GetWindow<GameDemoTutorUI>() is { } pages)
        {
            if (pages.m_ButtonNext.IsActive)
                game.World.Tap(pages.m_ButtonNext);
            game.World.Tap(pages.m_ButtonClose);
        }
        else if (UIManager.Instance.GetWindow<InputMessagePanel>() is { } field)
        {
            game.Type(field.m_InputField, "阿青");
            game.World.Tap(field.m_BtnConfirm);
        }
        else if (UIManager.Instance.GetWindow<SimpleDialogUI>() is { } dialog)
        {
            var answers = dialog.m_SelectButtons.Where(button => button.Owner.Active).ToList();
            if (answers.Count > 0)
                game.World.Tap(answers[Math.Min(next.Count > 1 ? next.Dequeue() : next.Peek(), answers.Count - 1)]);
            else
                game.World.Tap(dialog.m_BlackBg);
            return dialog.IsDestroyed ? 1 : 0;
        }
        return 0;
    }
}

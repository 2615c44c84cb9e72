using System.Globalization;
using System.Text.RegularExpressions;
using K7.Shared;

namespace Battle.Tests;

public class BattleTests
{
    private static readonly string[] heroes =
        ["shi_pan", "wen_sheng", "mo_zhezhi", "qi_ye", "yan_zhu", "pei_jiujin", "lu_xiaoman", "ji_hanyan"];
    private static readonly string[] cards =
        ["huichun", "tongchou", "polu", "gunshi", "jifeng", "fudi", "dianjiang", "mingjin", "yixing", "dengmi", "qingxin", "fenghuo"];

    [Theory]
    [InlineData("BattlePvp", 12)]
    [InlineData("BattlePve#zhuyuan", 6)]
    [InlineData("BattlePve#duqiao", 6)]
    [InlineData("BattlePve#beigu", 6)]
    [InlineData("BattlePve#InfiniteTower:1", 3)]
    public void Whole_battles_end_with_a_winner_and_keep_their_rules(string key, int count)
    {
        GameContent.Load();
        for (var seed = 0; seed < count; seed++)
        {
            var battle = Begin(key, seed);
            while (battle.Step())
            {
                CheckRules(battle.Battle);
                Assert.True(battle.Battle.BattleTime < 400, $"{key} with seed {seed} has no end");
            }
            Assert.InRange(battle.Task.WinTeamId, 0, 1);
            Assert.InRange(battle.Battle.BattleTime, 3, 400);
        }
    }

    [Theory]
    [InlineData("test:shanfei_dao--7||dun_ding--9", "shanfei_dao 7, dun_ding 9")]
    [InlineData("FarmField:qiecuo_1", "pei_jiujin 2, shanfei_dao 2")]
    // "D-4+C*0.5", of the player's level and the round.
    [InlineData("qiaotou", "shanfei_dao 6, shanfei_gong 6")]
    public void A_key_says_who_waits_and_at_which_level(string key, string enemies)
    {
        GameContent.Load();
        var waiting = Begin($"BattlePve#{key}", 1).Battle.TeamHelper.GetTeam(1)!.FightingRoleList;
        Assert.Equal(enemies, string.Join(", ", waiting.Select(static role => $"{role.Key} {role.Level}")));
    }

    [Fact]
    public void The_same_seed_tells_the_same_story()
    {
        GameContent.Load();
        var first = Tell(7);
        Assert.Equal(first, Tell(7));
        Assert.NotEqual(first, Tell(8));

        static string Tell(int seed)
        {
            var battle = Begin("BattlePvp", seed, watched: true);
            using var story = System.Security.Cryptography.IncrementalHash.CreateHash(System.Security.Cryptography.HashAlgorithmName.SHA256);
            do
            {
                battle.Task.ClientMsgQueue.Switch();
                while (!battle.Task.ClientMsgQueue.Empty())
                    story.AppendData(battle.Task.ClientMsgQueue.Dequeue());
            }
            while (battle.Step());
            return Convert.ToHexString(story.GetHashAndReset());
        }
    }

    [Fact]
    public void Neither_side_of_the_field_is_better()
    {
        GameContent.Load();
        var left = 0;
        Parallel.For(0, 60, seed =>
        {
            if (new BattleRunner(GameContent.Field, Team(0, seed), Team(1, seed), "BattlePvp", null, seed).Run() == 0)
                Interlocked.Increment(ref left);
        });
        Assert.InRange(left, 18, 42);
    }

    /// <summary>With the cards that everybody begins with, each raised once: the copies for that are there from the start.</summary>
    [Fact]
    public void The_first_ten_floors_are_open_to_a_new_player()
    {
        GameContent.Load();
        var (team, fights) = (NewTeam(), 20);
        var won = new int[10];
        Parallel.For(0, won.Length * fights, i =>
        {
            var floor = i % won.Length;
            var battle = new BattleRunner(
                GameContent.Field, team, new() { TeamId = 1, IsAI = true }, $"BattlePve#InfiniteTower:{floor + 1}", "Round#1,DefaultLv#1", i);
            if (battle.Run() == 0)
                Interlocked.Increment(ref won[floor]);
        });
        // Whatever changes the dice moves a floor by some wins. One that is closed has few.
        Assert.All(won, count => Assert.InRange(count, fights * 3 / 5, fights));
    }

    /// <summary>Nothing is lost meanwhile: neither souls nor, when he begins at last, the fight.</summary>
    [Fact]
    public void Who_reads_his_cards_first_still_wins_his_first_fight()
    {
        GameContent.Load();
        Parallel.For(0, 20, seed =>
        {
            var team = NewTeam();
            team.IsAI = false;
            var fight = new BattleRunner(GameContent.Field, team, new() { TeamId = 1, IsAI = true }, "BattlePve#InfiniteTower:1", null, seed);
            var reader = fight.Battle.TeamHelper.TeamList[0];
            while (fight.Battle.BattleTime < 45)
                Assert.True(fight.Step(), "The fight was over before it began");
            Assert.Equal(reader.SoulSystem.MaxSoul, reader.SoulSystem.Soul);
            reader.EnableAI(true);
            Assert.Equal(0, fight.Run());
        });
    }

    /// <summary>Whom an author lets fight on a story's map waits on the bench, and has to find his way onto the field.</summary>
    [Fact]
    public void Those_whom_stories_let_fight_come_onto_the_field()
    {
        GameContent.Load();
        var fights = Directory.EnumerateFiles(Path.Combine(GameContent.OwnFolder, "Assets/BuildSource/EventsGraph"), "*.asset", SearchOption.AllDirectories)
            .SelectMany(file => File.ReadAllText(file).Split("class: AVGBattleNode").Skip(1)).ToList();
        Assert.NotEmpty(fights);
        Assert.All(fights, (fight, seed) =>
        {
            var battle = new BattleRunner(GameContent.Field, Side(0, "Player"), Side(1, "Enemy"), "BattleLeitaiPractice", null, seed);
            var enemies = battle.Battle.TeamHelper.TeamList[1];
            var (came, done) = (0, battle.Battle.StatisticsSystem.DamageMap);
            while (battle.Step())
                came = Math.Max(came, enemies.FightingHeroCount);
            Assert.Equal(Math.Min(3, Named("EnemyRoles").Count()), came);
            Assert.Contains(enemies.RoleList, role => done.GetValueOrDefault(role.Id) > 0);

            ClientTeamInfo Side(int id, string whose) => new()
            {
                TeamId = id,
                IsAI = true,
                Roles = [.. Named(whose + "Roles").Select(static role => new ClientRoleInfo(role.Key, role.Level))],
                Cards = [.. Named(whose + "Skills").Select(static card => new ClientCardInfo(card.Key, card.Level))],
            };

            IEnumerable<(string Key, int Level)> Named(string list) => Regex.Matches(Regex.Match(fight, list + @": \[(.*)\]").Value, @"Key: (\w+), Level: (\d+)")
                .Select(static match => (match.Groups[1].Value, int.Parse(match.Groups[2].Value, CultureInfo.InvariantCulture)));
        });
    }

    [Fact]
    public void Whoever_heals_and_shields_himself_tires_in_the_end()
    {
        GameContent.Load();
        Parallel.ForEach(heroes, hero =>
        {
            var battle = new BattleRunner(GameContent.Field, Healer(0), Healer(1), "BattlePvp", null, 1);
            Assert.True(battle.Run() >= 0, $"{hero} against himself has no end");

            ClientTeamInfo Healer(int side) => new()
            {
                TeamId = side,
                IsAI = true,
                TeamLevel = 10,
                Roles = [new(hero, 10)],
                Cards = [new("huichun", 10), new("huxin", 10), new("tiebi", 10)],
            };
        });
    }

    [Fact]
    public void Bullet_time_stops_all_but_what_is_marked()
    {
        var arena = new Arena();
        var (caster, enemy) = (arena.Role(arena.Left), arena.Role(arena.Right, 3));
        arena.Run(caster, enemy, """
            - {Time: 0, Key: bullet_time, Cmd: "{Src: caster, Duration: 1}"}
            - {Time: 0.5, Key: set_flag, Cmd: "{Src: caster, VarKey: frozen, VarVal: 1}"}
            - {Time: 0.5, RunInBulletTime: true, Key: set_flag, Cmd: "{Src: caster, VarKey: running, VarVal: 1}"}
            """, new BattleSkillInstance(arena.Battle));
        arena.Wait(0.1f);
        var (time, flags) = (arena.Battle.BattleTime, caster.Stat.BattleFlagDic);
        arena.Wait(0.7f);
        Assert.Equal((time, "1", false), (arena.Battle.BattleTime, flags.GetValueOrDefault("running"), flags.ContainsKey("frozen")));
        arena.Wait(1);
        Assert.True(arena.Battle.BattleTime > time);
        Assert.True(flags.ContainsKey("frozen"));
        Assert.Equal(["DoBulletTime", "FinishBulletTime"], arena.Calls().Where(call => call.Contains("BulletTime")));
    }

    [Fact]
    public async Task A_battle_runs_in_its_time_pauses_ends_once_and_can_be_seen_again()
    {
        GameContent.Load();
        var task = new BattleTask(3);
        task.Init(GameContent.Field);
        task.PrepareBattle(Team(0, 1), Team(1, 2));
        task.ReadyBattle("BattlePvp", null, false);
        Assert.Equal(0, task.Battle.BattleTime);
        task.StartBattle();
        await Until(() => task.Battle.BattleTime > 0.1f);
        task.Battle.PauseBattle();
        var time = task.Battle.BattleTime;
        await Task.Delay(100);
        Assert.Equal(time, task.Battle.BattleTime);
        task.Battle.ResumeBattle();

        lock (task.Gate)
        {
            task.Battle.ForceBattleOver(false);
            task.Battle.ForceBattleOver(true);
        }
        await Until(() => task.IsStoped);
        Assert.Equal(1, task.WinTeamId);
        List<RecordFrame> frames;
        lock (task.Gate)
            frames = task.GetRecordData()!.Data;
        Assert.Single(frames, frame => CallNames.Of(frame.D!) == "DoBattleOver");

        // Seen again without the waits, so that the test has an end.
        frames.ForEach(frame => frame.F = 0);
        var replay = new BattleTask();
        replay.Init(GameContent.Field);
        replay.PlayRecord(DirectProtoBufTools.Serialize(frames));
        await Until(() => replay.ClientMsgQueue.Count == frames.Count);
        new SPvpBattleServerAgent(replay).CancelPlayCard(0, -1, "");
        replay.ClientMsgQueue.Switch();
        Assert.All(frames, frame => Assert.Equal(frame.D, replay.ClientMsgQueue.Dequeue()));
        Assert.Equal("DoHideIndicator", CallNames.Of(replay.ClientMsgQueue.Dequeue()));
        replay.StopBattle(-1);
    }

    [Fact]
    public async Task A_battle_goes_on_where_it_was_when_the_machine_has_slept()
    {
        GameContent.Load();
        var clock = new LaptopClock();
        var task = new BattleTask(3, clock);
        task.Init(GameContent.Field);
        task.PrepareBattle(Team(0, 1), Team(1, 2));
        task.ReadyBattle("BattlePvp", null, false);
        task.StartBattle();
        await Until(() => task.Battle.BattleTime > 0.1f);
        clock.Slept = TimeSpan.FromMinutes(2);
        var before = task.Battle.BattleTime;
        await Until(() => task.Battle.BattleTime > before + 0.5f);
        Assert.InRange(task.Battle.BattleTime, before, before + 60);
        task.StopBattle(-1);
    }

    [Fact]
    public void Whoever_pauses_a_battle_or_gives_up_waits_for_the_end_of_the_pass()
    {
        var arena = new Arena();
        foreach (var call in (Action[])[arena.Battle.PauseBattle, arena.Battle.ResumeBattle, () => arena.Battle.ForceBattleOver(false)])
        {
            var screen = new Thread(() => call()) { IsBackground = true };
            lock (arena.Task.Gate)
            {
                screen.Start();
                Assert.False(screen.Join(50));
            }
            Assert.True(screen.Join(TimeSpan.FromSeconds(20)));
        }
    }

    [Fact]
    public async Task A_battle_can_be_set_up_by_hand_and_watched()
    {
        GameContent.Load();
        var task = new BattleTask(1);
        task.Init(GameContent.Field);
        task.ReadyBattle("UnitTest", "", true);
        var byHand = new BattleUnitTestSystem(task.Battle);
        byHand.StartUnitTest();
        await Until(() => byHand.Watched is not null);
        Assert.Equal([2, 1], task.Battle.TeamHelper.TeamList.Select(team => team.FightingRoleList.Count));
        Assert.Equal("Sync", CallNames.Of(task.BattleSync()!));
        task.StopBattle(-1);
        await Until(() => byHand.Watched is null);
    }

    private static async Task Until(Func<bool> hasCome)
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(20));
        while (!hasCome())
            await Task.Delay(10, patience.Token);
    }

    private static BattleRunner Begin(string key, int seed, bool watched = false) => new(
        GameContent.Field, Team(0, seed * 2), key == "BattlePvp" ? Team(1, seed * 2 + 1) : new() { TeamId = 1, IsAI = true },
        key, "Round#1,DefaultLv#10", seed, watched);

    private static ClientTeamInfo NewTeam()
    {
        return new()
        {
            IsAI = true,
            TeamLevel = 1,
            Roles = [.. Setting("new_heroes").Select(key => new ClientRoleInfo(key, Level(key)))],
            Cards = [.. Setting("new_skills").Select(key => new ClientCardInfo(key, Level(key)))],
        };

        static string[] Setting(string key) => KeyValuesBean.GetString(key).Split('#');
        static int Level(string key) => GamecardInitLevel.GetInitLevel(Gamecard.GetCard(key)!.quality) + 1;
    }

    private static ClientTeamInfo Team(int id, int seed)
    {
        var random = new Random(seed);
        return new()
        {
            TeamId = id,
            IsAI = true,
            TeamLevel = 10,
            Roles = [.. random.GetItems(heroes, 20).Distinct().Take(4).Select(hero => new ClientRoleInfo(hero, 10))],
            Cards = [.. random.GetItems(cards, 20).Distinct().Take(4).Select(card => new ClientCardInfo(card, 10))],
        };
    }

    private static void CheckRules(BattleInstance battle)
    {
        foreach (var role in battle.RoleHelper.RoleList)
            Assert.True(role.Stat.Hp >= 0 && role.Stat.Hp <= Math.Max(role.Attr.MaxHp, 1), $"{role.Key} has {role.Stat.Hp} of {role.Attr.MaxHp}");
        foreach (var team in battle.TeamHelper.TeamList)
        {
            var piles = team.CardSystem;
            Assert.True(team.NuqiSystem.CurNuqi >= 0);
            Assert.Equal(team.FightingRoleList.Count, team.FightingRoleList.Distinct().Count());
            Assert.Equal(team.AliveRoleList.Count, team.AliveRoleList.Distinct().Count());
            var all = piles.DrawPile.Concat(piles.HandPile).Concat(piles.DiscardPile).Concat(piles.CostPile).ToList();
            Assert.Equal(all.Count, all.Distinct().Count());
        }
    }

    private sealed class LaptopClock : TimeProvider
    {
        public TimeSpan Slept { get; set; }

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override long GetTimestamp() => (System.GetElapsedTime(0) + Slept).Ticks;
    }
}

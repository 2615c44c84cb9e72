/*
 * Plays the shooter demo with its servers in the same process. A LumoRoom behind a RoomServer on
 * the loopback address hosts the match, the scene's LumoBehaviour is one player, and
 * LumoClientWithQueue stands for others. The room and nickname lie in the static
 * BasaltClientConfig and are set before the main scene is loaded. Further tests enter a room from
 * the start scene, ask a stubbed platform for an NPC, and put messages straight into the game's
 * queue to check what it shows.
 */
using KXFrameWork.Basalt;
using KXFrameWork.Demo.Lumo.Client;
using KXFrameWork.Demo.Lumo.SharedData;
using KXFrameWork.Demo.Scripts;
using KXFrameWork.RoomService;
using Links.Tests;
using KXProtoBuf;
using RoomPeer;
using SelfTests;
using SelfTests.Lumo;
using SelfTests.Runner;

namespace Demos.Tests;

public sealed class ShooterTests : DemoWorld
{
    [Fact]
    public void Two_players_see_each_other_move_and_fall_and_quit()
    {
        using var room = new LumoRoom();
        using var server = new RoomServer(room);
        // The parts are address, port and key. The port is known only once the server above has
        // started.
        var place = RoomEndPoint.FromIPPortKey($"127.0.0.1:{server.EndPoint.Port}:0");
        (BasaltClientConfig.TheRoom, BasaltClientConfig.UserNickName) = (new() { RoomEndPoint = place }, "阿青");
        _ = World.Scenes.Load(StartLumoBehaviour.MainScene).Result;
        var game = World.Scenes.Only<LumoBehaviour>()!;

        var rival = new LumoClientWithQueue("小岚", static (_, _) => { });
        rival.Connect(place, 2);
        // Both guns must exist before they are looked up by name, or the indexer throws.
        Until(() => game.Guns.Count == 2);
        var (mine, theirs) = (game.Guns["阿青"], game.Guns["小岚"]);
        Assert.Same(game.zhujue, mine);

        var before = theirs.Transform.LocalPosition;
        Until(() =>
        {
            // Sent anew each frame until the rival's gun has moved on the game's side. The
            // direction leads towards y = 0, so a rival at 5 gets -1 and one at -3 gets 1.
            rival.MoveTo(0, before.y > 0 ? -1 : 1);
            return theirs.Transform.LocalPosition != before;
        });

        // He runs at his rival and shoots until one of them falls.
        game.autoRunToggle.IsOn = true;
        Until(() => theirs.dead > 0);
        // The wait ends at the rival's first death, so exactly one kill is expected.
        Assert.Equal(1, mine.killed);
        Assert.Contains("阿青 杀死 小岚", game.infoText.Text, StringComparison.Ordinal);

        // The test has not read the rival's queue until now, so the death from earlier in the
        // match is still to be found in it.
        rival.MsgQueue.Switch();
        var seen = new List<GameMessage>();
        while (!rival.MsgQueue.Empty())
            seen.Add(rival.MsgQueue.Dequeue());
        Assert.Contains(seen, static one => one is DieMessage && one.HasUser("小岚"));
        Assert.Contains(seen, static one => one is MethodMessage);

        rival.Quit();
        Until(() => game.Guns.Count == 1);
        game.Quit();
        // The link must report its end before the test returns, because the server and then the
        // room are disposed at that point.
        Until(() => game.GameClient!.PlayerLink!.Status == KXFrameWork.Net.PlayerLinkStatus.Disconnected);
    }

    [Fact]
    public void A_sixth_player_finds_the_room_full()
    {
        using var room = new LumoRoom();
        using var server = new RoomServer(room);
        var place = RoomEndPoint.FromIPPortKey($"127.0.0.1:{server.EndPoint.Port}:0");
        var refused = 0;
        // The callback's flag tells a refusal from another ending, so the later quits do not add
        // to the count.
        var clients = Enumerable.Range(0, 6).Select(i => new LumoClientWithQueue("player" + i, (_, wasRefused) => refused += wasRefused ? 1 : 0)).ToList();

        clients.ForEach(one => one.Connect(place, 1));

        Until(() => refused == 1);
        clients.ForEach(static one => one.Quit());
    }

    /// <summary>The second finds the room that was made for the first.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_button_leads_into_a_room(bool signIn)
    {
        var server = DemoPlatform.Start();
        // Points the demo at the platform just started, so it has to come before the start scene
        // is loaded.
        AppConfigLoader.Override([new("Demo.Lumo.Server", server.Url)]);
        var rooms = new List<RoomEndPoint>();
        // Both rounds load the start scene afresh and note the room they end in.
        for (var i = 0; i < 2; i++)
        {
            _ = World.Scenes.Load(StartLumoBehaviour.StartScene).Result;
            World.Step();
            var start = World.Scenes.Only<StartLumoBehaviour>()!;
            if (signIn)
                start.BeginGameButton.Click();
            else
                start.BeginGameVesper();
            // While the main scene is not loaded the left side is null, which does not equal 1, so
            // the wait simply goes on.
            Until(() => World.Scenes.Only<LumoBehaviour>()?.Guns.Count == 1);
            rooms.Add(BasaltClientConfig.TheRoom!.RoomEndPoint!);
        }
        Assert.Equal(rooms[0].IP_Port_Key, rooms[1].IP_Port_Key);

        World.Tap(Key.Escape);
        Until(() => World.Scenes.Only<StartLumoBehaviour>() is not null);
        World.Scenes.Only<StartLumoBehaviour>()!.GotoBuildinDemo();
        Until(() => World.Scenes.Only<BuildinDemoScript>() is not null);
        // Stopped while the world keeps stepping instead of blocking on the task.
        var stopped = server.DisposeAsync().AsTask();
        Until(() => stopped.IsCompleted);
    }

    [Fact]
    public void The_platform_is_asked_for_a_player_of_its_own()
    {
        using var platform = new PlatformStub();
        (BasaltClientConfig.IdServerURL, BasaltClientConfig.Token) = (platform.Url, "t");
        // This test starts no room. The address only has to be there to be handed on.
        BasaltClientConfig.TheRoom = new() { RoomEndPoint = RoomEndPoint.FromIPPortKey("127.0.0.1:9:0") };
        // A blank value counts as no NPC server and must lead to the message for the user.
        platform.Answers["/KeyValue/NPCServer:Tessamor"] = " ";
        var asked = UnitCheckTools.AssertException<SimpleMsgException>(
            NPCUtils.SpawnNPCRemote(), static e => Assert.Equal("NPC服务器[Tessamor]没有开。", e.GetUserMessage()));
        Until(() => asked.IsCompleted);
        // A failed check inside the task also completes it, so success has to be asked for
        // separately.
        Assert.True(asked.IsCompletedSuccessfully);

        // The stub now serves as the NPC server too, so the start request arrives at the same
        // place and can be read from its calls.
        platform.Answers["/KeyValue/NPCServer:Tessamor"] = platform.Url;
        platform.Answers["/NPC/StartEx"] = "";
        asked = NPCUtils.SpawnNPCRemote();
        Until(() => asked.IsCompleted);
        Assert.True(asked.IsCompletedSuccessfully);
        Assert.Contains("\"LifeMS\":10000", platform.Calls.Last().Text, StringComparison.Ordinal);
        // Covers the key lookups as well as the start request: each must carry the token set
        // above.
        Assert.All(platform.Calls, static call => Assert.Equal("Bearer t", call.Authorization));
    }

    /// <summary>As the room would send it, so the numbers that nobody sends are there, too.</summary>
    [Fact]
    public void The_field_shows_what_the_room_tells()
    {
        using var room = new LumoRoom();
        using var server = new RoomServer(room);
        (BasaltClientConfig.TheRoom, BasaltClientConfig.UserNickName) =
            (new() { RoomEndPoint = RoomEndPoint.FromIPPortKey($"127.0.0.1:{server.EndPoint.Port}:0") }, "阿青");
        _ = World.Scenes.Load(StartLumoBehaviour.MainScene).Result;
        var game = World.Scenes.Only<LumoBehaviour>()!;
        Until(() => game.Guns.Count == 1);
        // The bullet's id is 0, a default value. It must survive serialization and appear as key 0
        // among the game's bullets.
        var (rival, bullet) = (new GamePlayer { Name = "小岚", x = 10, y = 20, dy = 1 }, new BulletInstance { id = 0, ownerName = "阿青", x = -40, y = 5, dx = 1 });

        Say(new GamePlayerMessage(MsgCode.USER_JOIN, rival), new SyncMessage { bullets = [bullet], players = [rival], timeleft = 59_999 });
        Assert.Equal("小岚 100 (10, 20)", Rivals());
        // Milliseconds are cut to whole seconds, not rounded: 59,999 gives 59.
        Assert.Equal("还有 [59] 秒", game.timeText.Text);
        Assert.Equal([0], game.Bullets.Keys);

        (rival.x, rival.hp) = (0, 0);
        // The state update moves the rival to x = 0 but leaves the shown health at 100, although
        // the message says 0. A hit on an unknown player changes nothing, and the bullet stays.
        Say(new GamePlayerMessage(MsgCode.USER_STATE_UPDATE, rival), new HitMessage { target = new() { Name = "谁" }, bullet = bullet });
        Assert.Equal("小岚 100 (0, 20)", Rivals());
        Assert.Equal([0], game.Bullets.Keys);

        // With a known target the hit sets the health from the message and removes the bullet.
        Say(new HitMessage { target = rival, bullet = bullet });
        Assert.Equal("小岚 0 (0, 20)", Rivals());
        Assert.Empty(game.Bullets);

        (rival.hp, rival.dead, rival.y) = (100, 1, -7);
        // A death brings the state of both players: the rival's health, place and deaths, and the
        // killer's count, which lands on the local player.
        Say(new DieMessage { player = rival, killer = new() { Name = "阿青", killed = 1 }, bullet = bullet });
        Assert.Equal("小岚 100 (0, -7)", Rivals());
        Assert.Equal((1, 1), (game.zhujue.killed, game.Guns["小岚"].dead));

        // A new round removes the other guns and sets the local player's kills back to 0.
        Say(new GameMessage { stateCode = MsgCode.NEW_ROUND });
        Assert.Equal(("", 0), (Rivals(), game.zhujue.killed));

        void Say(params List<GameMessage> messages)
        {
            // The round trip gives the game its own copies, so later edits to rival do not reach
            // objects it already holds. The single step afterwards lets the game take them from
            // the queue.
            foreach (var message in DirectProtoBufTools.Deserialize<List<GameMessage>>(DirectProtoBufTools.Serialize(messages))!)
                game.GameClient!.MsgQueue.Enqueue(message, forceAsync: false);
            World.Step();
        }

        // The label has health above name, so its lines are reversed: "100" over "小岚" at (10, 20)
        // reads "小岚 100 (10, 20)".
        string Rivals() => string.Join(", ", game.Guns.Values.Where(gun => gun != game.zhujue).Select(static gun =>
            $"{string.Join(' ', gun.nameText.Text.Split('\n').Reverse())} ({gun.Transform.LocalPosition.x}, {gun.Transform.LocalPosition.y})"));
    }
}

/*
 * Plays the story maps shanlu and dukou with a simulated player and checks that their stories can
 * be finished, that their lines can be heard and that walks and taps arrive at the right thing.
 * Begin clears the progress and calls Open, which moves the host to a map, loads it and waits
 * until the player is free. Places finds the events that carry a graph, and Visit stands the
 * player before one, sets it off and reads on until the talk is over. Tests swap the static
 * AVGBattleNode.Begin and speed up the shared world, so Dispose has to put both back.
 */
using Engine;
using K7.BattleSystem.ServerShared;
using K7.ServerAPI;
using Scripts.GameMap;
using Scripts.GameMap.EventsGraph;

namespace App.Stories.Tests;

/// <summary>The stories of the maps, to their last line.</summary>
[Collection(WholeGame.Tests)]
public sealed class MapStoryTests(WholeGame game) : IDisposable
{
    private readonly MapPlayer player = new(game);
    /// <summary>
    /// Read while the test instance is built, before a test puts its own fight in place, so that
    /// Dispose can hand back what was there.
    /// </summary>
    private readonly Action<string, ClientTeamInfo, ClientTeamInfo, Action<bool>> battle = AVGBattleNode.Begin;

    public void Dispose()
    {
        AVGBattleNode.Begin = battle;
        game.World.Time.Scale = 1;
        player.Vanish();
    }

    [Theory]
    [InlineData("shanlu", "山道", "换岗")]
    [InlineData("dukou", "渡口", "铃")]
    public void A_story_comes_to_its_end_whoever_is_asked_first(string map, string road, string end)
    {
        // The fixed seed makes the answers and the order of visits the same on each run, so a
        // failure can be repeated.
        var (luck, teams) = (new Random(1), new List<ClientTeamInfo>());
        // The first fight is lost.
        AVGBattleNode.Begin = (_, team, _, callback) =>
        {
            // The team is added before the count is read: the first fight sees 1 and reports
            // false, the second sees 2 and reports true, and so do those after it.
            teams.Add(team);
            callback(teams.Count > 1);
        };
        player.Answer = (_, answers) => luck.Next(answers.Count);
        game.World.Time.Scale = 4;
        Begin(map);
        var data = GameHostApiCtrl.Current!.Root!;
        // With shi_pan out of deck 0 the story has to find another role for a fight, which the
        // check for four different roles at the end relies on.
        data.SetDeckRoleCards(0, [.. data.GetDeckRoleCards(0).Where(hero => hero != "shi_pan")]);
        for (var round = 0; StoryState.Get(road) != end; round++)
        {
            // Rounds 0 to 39 may play; a story that has not reached its end by then fails with its
            // last state instead of looping on.
            Assert.True(round < 40, $"The story stands still at {StoryState.Get(road)}");
            // Names are kept rather than the events themselves, because a visit may remove a place
            // or load the map again; Visit looks each name up afresh.
            var names = Places().Select(place => place.Name).ToArray();
            luck.Shuffle(names);
            foreach (var name in names)
                Visit(name, map);
        }
        Assert.Empty(player.Complaints);
        // What is left of all that he carried.
        Assert.Equal(map == "shanlu" ? ["匣子", "挡风筒"] : ["匣子"], data.RpgData.CurrentChapter!.CardsBag.Cards.Select(card => card.Key));
        // Somebody else fills up the team.
        Assert.All(teams, team => Assert.Equal(4, team.Roles.Select(role => role.RoleKey).Distinct().Count()));
    }

    [Theory]
    [InlineData("shanlu")]
    [InlineData("dukou")]
    public void Every_line_is_heard_and_every_answer_given(string map)
    {
        game.World.Time.Scale = 4;
        Begin(map);
        // Copied into a list before the first visit, since the visits change the scene that Places
        // reads from.
        foreach (var name in Places(includeInactive: true).Select(place => place.Name).ToList())
        {
            var graph = Place(name).GetNodeGraph()!;
            var ways = new StoryWays(graph);
            // Each turn plays one way through the graph, until Next returns null; what no way came
            // to is judged from Missing after the loop.
            while (ways.Next() is { } way)
            {
                way.Prepare();
                // The fight and the answers both follow the same way, and are set before the visit
                // because the talk asks for them while it runs.
                AVGBattleNode.Begin = (_, _, _, callback) => callback(way.Wins);
                player.Answer = (question, _) => way.AnswerTo(question);
                var heard = new List<string>();
                player.Heard = heard.Add;
                // He may be gone in this part of the story, or not have come yet.
                Place(name).Owner.Active = true;
                Visit(name, map);
                // Each line of the way must be among those heard; further lines and a different
                // order are accepted.
                Assert.True(way.Lines.All(heard.Contains), $"{name} should have come to\n{string.Join('\n', way.Lines)}\nbut it was\n{string.Join('\n', heard)}");
            }
            Assert.True(ways.Missing.Count == 0, $"{name}: nobody can come to\n{string.Join('\n', ways.Missing)}");
        }
        // The host knows how far he really is.
        Assert.DoesNotContain(player.Complaints, line => !line.StartsWith("主机没有记下", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("shanlu", "山道", "")]
    [InlineData("shanlu", "山道", "换岗")]
    [InlineData("dukou", "渡口", "")]
    [InlineData("dukou", "渡口", "靠岸")]
    public void Everybody_can_be_reached_on_foot(string map, string road, string progress)
    {
        game.World.Time.Scale = 4;
        game.NewPlayer();
        GameChapterConfig.Instance.ForgetFlags();
        // The progress is written before the map opens, so that the scene loads with this part of
        // the story already reached.
        StoryState.Set(road, progress);
        Open(map);
        // Not across the river.
        var side = player.Me.Position.x;
        // The distance is taken from where the player begins: if he starts at x = 0, a place at x
        // = 39 or -39 is kept and one at 40 is left out.
        var names = game.World.Scenes.All<SampleGameEvent>()
            .Where(place => place is { m_TriggerType: SampleGameEventTriggerType.Clicked, ButtonText.Length: > 0 } && MathF.Abs(place.Transform.Position.x - side) < 40)
            .Select(place => place.Name).ToList();
        // Without this the loop could pass by having hardly anything to walk to.
        Assert.True(names.Count > 5);
        foreach (var name in names)
            player.GoTo(name);
        Assert.Empty(player.Complaints);
    }

    [Theory]
    [InlineData("shanlu")]
    [InlineData("dukou")]
    public void A_tap_on_any_part_of_a_picture_leads_to_the_thing(string map)
    {
        game.World.Time.Scale = 4;
        Begin(map);
        var camera = Camera.Main!;
        // Events that start by being entered are switched off, or a walk towards a picture could
        // set off a talk in between.
        foreach (var place in game.World.Scenes.All<SampleGameEvent>().Where(place => place.m_TriggerType == SampleGameEventTriggerType.Enter))
            place.Owner.Active = false;
        var things = game.World.Scenes.All<SampleGameEvent>()
            .Where(thing => thing is { m_TriggerType: SampleGameEventTriggerType.Clicked, ButtonText.Length: > 0 } && MathF.Abs(thing.Transform.Position.x) < 40)
            .Select(thing => (thing.Name, Picture: thing.Get<SpriteRenderer>())).Where(thing => thing.Picture is not null).ToList();
        Assert.True(things.Count > 3);
        foreach (var (name, picture) in things)
        {
            // These are shares of the picture's width and height: close to the left edge, close to
            // the right edge, and high up in the middle.
            foreach (var (x, y) in ((float, float)[])[(0.1f, 0.5f), (0.9f, 0.5f), (0.5f, 0.85f)])
            {
                var place = picture!.Transform.Position with { y = 0 };
                // He stands 5 units before the thing but not beyond z = -8: a thing at z = 2 puts
                // him at -3, one at z = -6 at -8 instead of -11.
                player.Me.Position = place with { z = MathF.Max(place.z - 5, -8) };
                game.Wait(1);
                var corner = picture.Bounds.Min - picture.Transform.Position;
                var size = picture.Bounds.Size;
                // The offset runs along the camera's right and up axes, not the world's. With a
                // corner at -1 and a width of 2, the share 0.1 gives -1 + 0.2 = -0.8 to the right.
                var point = camera.ToScreen(picture.Transform.Position + camera.Transform.Right * (corner.x + x * size.x) + camera.Transform.Up * (corner.y + y * size.y));
                var ray = camera.RayAt((Vector2)point);
                // Pictures may overlap on the screen. The one nearest to the camera counts as
                // tapped, so a point where another covers this thing is passed over.
                if (things.Where(thing => thing.Picture!.IsAt(camera, ray)).MinBy(thing => camera.DepthOf(thing.Picture!.Transform.Position)).Name != name)
                    continue;
                game.World.Tap((Vector2)point);
                Assert.True(game.Within(10, () => player.Offers.Any(offer => offer.Label!.Text.EndsWith($"({name})", StringComparison.Ordinal))),
                    $"{name} at {x}, {y}: there are {string.Join(", ", player.Offers.Select(offer => offer.Label!.Text))}, at {player.Me.Position}");
            }
        }
    }

    [Theory]
    [InlineData("shanlu", "屋脊")]
    [InlineData("dukou", "渡屋顶")]
    public void A_tap_on_somebody_on_a_roof_leads_to_where_one_looks_up(string map, string roof)
    {
        Begin(map);
        var figure = game.World.Scenes.Find(roof)!.GetBelow<Figure>()!;
        // The figure's height is dropped, which puts the player on the ground, 6 units in front of
        // the roof figure.
        player.Me.Position = figure.Transform.Position with { y = 0 } - new Vector3(0, 0, 6);
        game.Wait(1);
        game.World.Tap((Vector2)Camera.Main!.ToScreen(figure.Transform.Position + new Vector3(0, 0.9f, 0)));
        Assert.True(game.Within(10, () => player.Offers.Any(offer => offer.Label!.Text == $"抬头({roof})")), $"He stands at {player.Me.Position}");
    }

    /// <summary>It lies at the edge of the screen, near the stick.</summary>
    [Fact]
    public void Who_has_crossed_the_river_can_tap_the_bench_that_leads_home()
    {
        game.NewPlayer();
        GameChapterConfig.Instance.ForgetFlags();
        StoryState.Set("渡口", "靠岸");
        Open("dukou");
        // The tap aims 0.4 above the bench's own position, and the offer has to appear within the
        // time given to the walk.
        game.World.Tap((Vector2)Camera.Main!.ToScreen(game.World.Scenes.Find("西岸石凳")!.Transform.Position + new Vector3(0, 0.4f, 0)));
        Assert.True(game.Within(10, () => player.Offers.Any(offer => offer.Label!.Text == "回谷(西岸石凳)")), $"He stands at {player.Me.Position}");
    }

    private void Begin(string map)
    {
        game.NewPlayer();
        GameChapterConfig.Instance.ForgetFlags();
        Open(map);
    }

    private void Open(string map)
    {
        // The host must move first: LoadScene is given no map name here, and the last line expects
        // it to arrive at the map the host was told.
        game.World.Complete(GameHostApiCtrl.Current!.SwitchToSceneInChapter(map));
        Assert.True(game.World.Complete(K7SceneLoader.LoadScene(null, null)));
        game.Until(() => player.IsFree);
        game.Wait(0.5f);
        Assert.Equal(map, player.Map);
    }

    private void Visit(string name, string map)
    {
        // The story may have taken somebody away.
        if (game.World.Scenes.Find(name)?.Get<SampleGameEvent>() is not { } place)
            return;
        player.StandBefore(place.Owner);
        // A place of the clicked kind needs its offer to be chosen; for the others it is enough to
        // stand there for a moment.
        if (place.m_TriggerType == SampleGameEventTriggerType.Clicked)
            player.Do(name);
        else
            game.Wait(0.3f);
        player.Read();
        // A story can lead off to another map. Going back at once lets the caller look for its
        // remaining names on the right one.
        if (player.Map != map)
            Open(map);
    }

    /// <summary>
    /// Inactive places are included, so a caller can fetch one that is switched off; First throws
    /// if the name is unknown.
    /// </summary>
    private SampleGameEvent Place(string name) => Places(includeInactive: true).First(place => place.Name == name);

    private IEnumerable<SampleGameEvent> Places(bool includeInactive = false) =>
        game.World.Scenes.All<SampleGameEvent>(includeInactive).Where(place => place.GetNodeGraph() is not null && place.ButtonText.Length > 0);
}

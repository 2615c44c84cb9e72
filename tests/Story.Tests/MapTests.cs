/*
 * Exercises the map layer in a simulated world: who may drive a character, how keys lead to scene
 * objects, when events are offered, how the talk panel handles lines and questions, and how a
 * failed trip ends. The object tests own a bare World and move it on with Step, while the talk
 * tests inherit World, Wait and Tap from ScreenTest. A test builds its scene objects, starts an
 * act, lets simulated time pass and then compares state. The talk tests share a panel and two
 * bystander objects that the constructor builds before each test.
 */
namespace Story.Tests;

public sealed class MapObjectTests : IDisposable
{
    /// <summary>
    /// xUnit builds the class anew for each test case, so no case sees the objects of another one,
    /// and Dispose ends the world after it.
    /// </summary>
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Somebody_walks_by_himself_again_when_the_last_part_of_the_story_lets_go()
    {
        var who = new SceneObject("who");
        var (body, agent) = (who.Add<CharacterController>(), who.Add<NavigationAgent>());
        // The agent starts switched off, so that the last assertion can tell restoring the earlier
        // state from simply switching both components on.
        agent.Enabled = false;
        var first = new CharacterMoveHelper(who);
        var second = new CharacterMoveHelper(who);
        // Both helpers hold the same character. Letting go of one must leave the body disabled as
        // long as the other still holds it.
        first.Dispose();
        Assert.False(body.Enabled);
        second.Dispose();
        // A second Dispose of the same helper must change nothing about what the first one
        // restored.
        second.Dispose();
        Assert.Equal((true, false), (body.Enabled, agent.Enabled));
    }

    [Fact]
    public void A_name_that_is_there_twice_names_nothing()
    {
        var table = new SceneObject("table").Add<SceneObjectBindingV2>();
        var (door, other) = (new SceneObject("door"), new SceneObject("other"));
        // "twice" is bound to two different objects, so a lookup by that key has no single answer
        // and gives null instead of the first or last match.
        table.Groups = [new() { Group = "things", Bindings = [new() { Key = "door", Obj = door }, new() { Key = "twice", Obj = door }, new() { Key = "twice", Obj = other }] }];
        // The bindings are filled in before this call and the options are resolved after it; Stage
        // keeps the same order.
        SceneBindingOption.LinkSceneConfig();
        Assert.Same(door, new SceneBindingOption { m_Group = "things", m_BindingKey = "door" }.TheFinalObj());
        Assert.Null(new SceneBindingOption { m_Group = "things", m_BindingKey = "twice" }.TheFinalObj());
        // The key "door" exists, but in another group. Group and key must both match.
        Assert.Null(new SceneBindingOption { m_Group = "people", m_BindingKey = "door" }.TheFinalObj());

        // A detached object isn't in a scene yet. Its override counts once Enter puts it into the
        // active scene, and from then on "door" leads to the other object although the table's own
        // binding is unchanged.
        var part = SceneObject.Detached("part");
        part.Add<SceneBindingOverrideV2>().Bindings = [new() { Key = "door", Obj = other }];
        part.Enter(world.Scenes.Active);
        Assert.Same(other, table.GetObj("things", "door"));
    }

    /// <summary>
    /// The player stands at the origin and looks along +z. (2, 1.3) lies about 57 degrees off his
    /// view and is offered, (2, 1) about 63 degrees off and is not, so the limit is between them.
    /// (0, -2) is behind him, and (0, 4) is straight ahead but too far.
    /// </summary>
    [Theory]
    [InlineData(0, 2, true)]
    [InlineData(0, -2, false)]
    [InlineData(2, 1.3f, true)]
    [InlineData(2, 1, false)]
    [InlineData(0, 4, false)]
    public void An_event_is_offered_when_it_is_near_and_before_the_player(float x, float z, bool isOffered)
    {
        new SceneObject("panel").Add<EventTriggerPanelUI>().buttons = [];
        var control = new SceneObject("control");
        control.Add<K7PlayerInputControl>();
        control.Add<PlayerViewDetector>().SetPlayer(new SceneObject("player").Add<K7ScenePlayer>());
        var place = new SceneObject("place") { Layer = "GameEvent" };
        place.Transform.Position = new(x, 0, z);
        place.Add<SphereCollider>().Radius = 0.1f;
        var bell = place.Add<Bell>();
        world.Step(0.05f);
        world.Step(0.05f);
        Assert.Equal(isOffered, bell.HasRung);
    }

    /// <summary>Rings as soon as somebody sees it.</summary>
    private sealed class Bell : Component, IGameEvent
    {
        public bool HasRung { get; private set; }

        public void OnTrigger() => HasRung = true;
        /// <summary>
        /// The automatic trigger needs no click, so HasRung alone tells whether the event was
        /// offered.
        /// </summary>
        public GameEventInteraction GetInteraction() => new("", IsAutoTrigger: true);
        public string GetObjectName() => Name;
    }
}

public sealed class MapTalkTests : ScreenTest
{
    private readonly DialogPanelUI panel;
    /// <summary>
    /// One starts active and the other inactive, to show that closing a talk gives each its earlier
    /// state back rather than switching both on.
    /// </summary>
    private readonly SceneObject shown, hidden;

    private Button Anywhere => panel.dialogPanel.Find("CoverButton")!.Get<Button>()!;

    public MapTalkTests()
    {
        (shown, hidden) = (new("buttons"), new("map") { Active = false });
        panel = World.Assets.Get<DialogPanelUI>("Assets/BuildSource/Prefabs/Map/DialogPanel.prefab")!.Instantiate();
        panel.hideOtherUI = [shown, hidden];
        Wait(0.1f);
    }

    [Fact]
    public void A_line_stays_until_it_is_read_and_everything_else_comes_back_as_it_was()
    {
        var line = panel.Show(null, "碑上没有字。");
        // A line that was given no duration must still be open after three seconds without a tap.
        Wait(3);
        Assert.Equal((false, false, true), (line.IsCompleted, shown.Active, panel.dialogPanel.Active));
        Assert.False(panel.characterImage.Owner.Active);
        Tap(Anywhere);
        Assert.Equal((true, true, false, false), (line.IsCompletedSuccessfully, shown.Active, hidden.Active, panel.dialogPanel.Active));
    }

    [Fact]
    public void A_double_click_leaves_the_next_line_to_be_read()
    {
        _ = panel.ShowSelect("pei_jiujin", "喝吗？", ["喝"]);
        Wait(0.1f);
        World.Tap(panel.selectButtons[0]);
        var next = panel.ShowAside("他倒满了。");
        // This tap follows the answer with no time between them, like the second half of a double
        // click, and must not count for the new line. The same tap 0.3 seconds later does.
        World.Tap(Anywhere);
        Assert.False(next.IsCompleted);
        Wait(0.3f);
        World.Tap(Anywhere);
        Assert.True(next.IsCompleted);
    }

    [Fact]
    public void People_and_the_narrator_have_boxes_of_their_own()
    {
        var said = panel.Show("pei_jiujin", "喝一碗再走。", null);
        // The values are the normal box, the narrator's box and the character image, in this
        // order.
        Assert.Equal((true, false, true), Boxes());
        Tap(Anywhere);
        Assert.True(said.IsCompleted);
        _ = panel.ShowAside("雾更浓了。");
        Assert.Equal((false, true, false), Boxes());
        Assert.Equal("雾更浓了。", panel.asideDialogText.Text);

        (bool, bool, bool) Boxes() => (panel.normalDialogPanel.Active, panel.asidePanel.Active, panel.characterImage.Owner.Active);
    }

    [Fact]
    public void A_line_that_goes_by_itself_takes_its_time_even_when_it_is_clicked_away()
    {
        var line = panel.Show(null, "等等。", 1);
        Wait(0.3f);
        // The click at 0.3 seconds hides the panel, but the task still runs for its full second:
        // it is open here and completed at 0.3 + 0.8 = 1.1 seconds.
        panel.OnClicked();
        Assert.False(panel.dialogPanel.Active || line.IsCompleted);
        Wait(0.8f);
        Assert.True(line.IsCompleted);
    }

    [Fact]
    public void Only_an_answer_ends_a_question_and_each_caller_hears_of_his_own()
    {
        var told = new List<string>();
        _ = panel.Show("pei_jiujin", "第一句", () => told.Add("read"));
        Tap(Anywhere);
        panel.ShowSelect("pei_jiujin", "喝吗？", ["喝", "不喝", "石磐请"], answer => told.Add($"{answer}"));
        // A tap beside the answers must not end the question, so nothing is added to the list
        // until an answer button is tapped.
        Tap(Anywhere);
        Assert.Equal(["read"], told);
        Tap(panel.selectButtons[2]);
        // The callback receives the zero-based index of the answer, here 2 for the third button.
        Assert.Equal(["read", "2"], told);
        // A question with 99 answers is refused by an exception, and the refusal must not leave
        // the other UI hidden.
        Assert.Throws<ArgumentException>(() => panel.ShowSelect("", "", new string[99], null));
        Assert.True(shown.Active);
    }

    [Fact]
    public void Events_in_reach_have_a_button_each_as_far_as_there_are_buttons()
    {
        var events = new SceneObject("events").Add<EventTriggerPanelUI>();
        events.buttons = [.. Enumerable.Range(0, 2).Select(_ => Canvas.Create("button").Owner.Add<Button>())];
        foreach (var button in events.buttons)
            button.Owner.Add<Label>();
        var (door, bell, gate, trap) = (new Thing("门"), new Thing("铃"), new Thing("闸"), new Thing("坑", isAuto: true));
        foreach (var thing in (Thing[])[door, bell, gate, trap])
            events.AddGameEvent(thing);
        Wait(0.1f);
        // Three events need a click but there are only two buttons, so the first two in order of
        // adding get them and the gate has to wait. The trap goes off once by itself and takes up
        // no button.
        Assert.Equal(("交互(门)", "交互(铃)", 1), (events.buttons[0].Label!.Text, events.buttons[1].Label!.Text, trap.Times));
        events.RemoveGameEvent(door);
        // With the door gone the others move up: the bell gets button 0 and the gate button 1, so
        // this click must reach the gate.
        events.buttons[1].Click();
        Assert.Equal(("交互(铃)", 1, 0), (events.buttons[0].Label!.Text, gate.Times, door.Times));
        events.RemoveAll();
        Assert.DoesNotContain(events.buttons, button => button.Owner.Active);
    }

    private sealed class Thing(string name, bool isAuto = false) : IGameEvent
    {
        public int Times { get; private set; }
        public void OnTrigger() => Times++;
        public GameEventInteraction GetInteraction() => new("交互", isAuto);
        public string GetObjectName() => name;
    }
}

public sealed class MapWayTests
{
    [Fact]
    public void Who_sets_out_for_a_map_that_is_missing_sees_where_he_stays()
    {
        using var game = new ScreenTest();
        var dark = new SceneObject("dark").Add<StoryScreen>();
        dark.m_Screen = Canvas.Create("canvas").Owner.Add<Image>();
        // The screen is made dark before the trip, so that the later check shows that a failed
        // trip lights it again and doesn't leave the player in the dark.
        dark.BlackScreen(0, null);
        game.Wait(0.1f);
        Assert.Null(game.World.Complete(MapScenes.Open("Assets/nowhere")));
        game.Wait(1);
        Assert.False(dark.m_Screen.Owner.Active);
        Assert.Contains("nowhere", Assert.Single(game.Errors));
        game.Errors.Clear();
    }
}

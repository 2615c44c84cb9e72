namespace Story.Tests;

public sealed class MapTalkTests : ScreenTest
{
    private readonly DialogPanelUI panel;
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
        Tap(Anywhere);
        Assert.Equal(["read"], told);
        Tap(panel.selectButtons[2]);
        Assert.Equal(["read", "2"], told);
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
        Assert.Equal(("交互(门)", "交互(铃)", 1), (events.buttons[0].Label!.Text, events.buttons[1].Label!.Text, trap.Times));
        events.RemoveGameEvent(door);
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

/*
 * Tests the interactive canvas controls by sending pointer input through a test world and
 * comparing what the controls report and show. xUnit builds a new instance for each test, so
 * world, canvas and log start fresh, and Dispose ends the world afterwards. Make puts a control
 * with an image at a known point, listeners write into log, and Read joins the log into one
 * string, so that the order of events is compared too. Since Read also empties the log, a check
 * covers just what happened since the previous Read.
 */
namespace Engine.Tests;

public sealed class ControlTests : IDisposable
{
    /// <summary>
    /// Field initializers run from top to bottom, so the world exists before Canvas.Create runs.
    /// Keep this order.
    /// </summary>
    private readonly World world = new();
    private readonly Canvas canvas = Canvas.Create("canvas");
    private readonly List<string> log = [];

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The height is fixed at 500 and x can differ, so a test can set several controls side by side
    /// and work out pointer positions from these numbers.
    /// </summary>
    private T Make<T>(string name = "it", float x = 500) where T : Component, new()
    {
        var it = new SceneObject(name, canvas.Transform);
        it.Rect.Position = new(x, 500);
        it.Add<Image>();
        return it.Add<T>();
    }

    private string Read()
    {
        var text = string.Join(", ", log);
        log.Clear();
        return text;
    }

    [Fact]
    public void A_button_is_clicked_by_players_only_while_it_is_usable_and_by_code_always()
    {
        var button = Make<Button>();
        button.Clicked += () => log.Add("first");
        // This listener stands between two working ones: its exception must neither keep "second"
        // from being logged nor reach the test through Tap.
        button.Clicked += () => throw new InvalidOperationException("a broken listener");
        button.Clicked += () => log.Add("second");
        world.Tap(button);
        Assert.Equal("first, second", Read());

        button.Interactable = false;
        world.Tap(button);
        button.Interactable = true;
        var group = canvas.Owner.Add<CanvasGroup>();
        // The button itself is usable again here, so this tap is held back by the group above it
        // alone.
        group.Interactable = false;
        world.Tap(button);
        Assert.Equal("", Read());
        // Click is called while the owner is inactive and the group still blocks players, and the
        // listeners run all the same.
        button.Owner.Active = false;
        button.Click();
        Assert.Equal("first, second", Read());

        (button.Owner.Active, group.Interactable, button.Clicked) = (true, true, null);
        world.Tap(button);
        Assert.Equal("", Read());
    }

    [Fact]
    public void A_button_shows_its_state()
    {
        var button = Make<Button>();
        var image = button.Get<Image>()!;
        var pressed = new Sprite(Painter.White);
        (button.PressedPicture, button.LabelDrop) = (pressed, 2);
        var label = new SceneObject("text", button.Transform).Add<Label>();
        // The press is held, not released, and the steps after it give the tint time to arrive at
        // PressedTint.
        world.Press(new(500, 500));
        for (var i = 0; i < 10; i++)
            world.Step();
        Assert.Equal((button.PressedTint, null, -2f), (image.Tint, image.Instead, label.Nudge.y));
        // The way of showing the state changes while the button is held: one step later the tint
        // is back to white and the sprite has taken over.
        button.Transition = Transition.Picture;
        world.Step();
        Assert.Equal((Color.White, pressed), (image.Tint, image.Instead));
        // The pointer leaves without letting go, which already ends the pressed look: no picture,
        // and the label back from -2 to 0.
        world.MoveTo(new(900, 500));
        Assert.Equal((Color.White, null, 0f), (image.Tint, image.Instead, label.Nudge.y));
    }

    [Fact]
    public void In_a_group_the_one_going_off_reports_first()
    {
        var group = canvas.Owner.Add<ToggleGroup>();
        var toggles = new Toggle[3];
        for (var i = 0; i < 3; i++)
        {
            // Declared inside the loop, so each listener captures its own toggle and logs the
            // right name.
            var toggle = toggles[i] = Make<Toggle>($"{i}", 300 + 200 * i);
            toggle.Group = group;
            toggle.Changed += on => log.Add($"{toggle.Name} {(on ? "on" : "off")}");
        }
        toggles[0].IsOn = true;
        // Setting the same value again is no change, so "0 on" is expected once, not twice.
        toggles[0].IsOn = true;
        Assert.Equal("0 on", Read());
        world.Tap(toggles[1]);
        Assert.Equal("0 off, 1 on", Read());
        // An inactive toggle still takes part in its group: switching it on by code switches
        // toggle 1 off.
        toggles[2].Owner.Active = false;
        toggles[2].IsOn = true;
        Assert.Equal("1 off, 2 on", Read());

        // With AllowsNone false the chosen toggle can't be switched off by hand. The attempt is
        // dropped without a report, and Chosen stays.
        toggles[2].IsOn = false;
        Assert.Equal("", Read());
        Assert.Same(toggles[2], group.Chosen);
        group.AllowsNone = true;
        toggles[2].IsOn = false;
        Assert.Equal("2 off", Read());
        Assert.Null(group.Chosen);
    }

    [Fact]
    public void Copies_of_toggles_have_a_group_of_their_own_and_their_authored_state()
    {
        var root = SceneObject.Detached("tabs", rectangle: true);
        var group = root.Add<ToggleGroup>();
        var mark = new SceneObject("mark", root.Transform);
        var toggle = root.Add<Toggle>();
        (toggle.IsOn, toggle.Group, toggle.Mark) = (true, group, mark);
        // The mark is hidden against the toggle's IsOn while the tree is still detached. Joining
        // the canvas must bring both the mark and the group's Chosen in line with IsOn.
        mark.Active = false;
        root.Transform.SetParent(canvas.Transform, keepWorld: false);
        Assert.Same(toggle, group.Chosen);
        Assert.True(mark.Active);

        var copy = toggle.Instantiate(canvas.Transform);
        // Group and mark belong to the copied tree, so the copy refers to its own ones. If it
        // shared them, switching it off would also hide the mark of the first toggle.
        copy.Group!.AllowsNone = true;
        copy.IsOn = false;
        Assert.Equal((true, true, false), (toggle.IsOn, mark.Active, copy.Mark!.Active));
        Assert.Same(toggle, group.Chosen);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_reports_real_changes()
    {
        var slider = Make<Slider>();
        slider.Rect.Size = new(200, 20);
        var fill = new SceneObject("fill", slider.Transform).Rect;
        fill.Stretch();
        (slider.Max, slider.WholeNumbers, slider.Fill) = (100, true, fill);
        slider.Changed += value => log.Add($"{value}");
        // 250 is cut to Max, which logs 100. The next line sets 100 again and logs nothing.
        slider.Value = 250;
        slider.Value = 100;
        Assert.Equal("100", Read());
        // The slider covers x from 400 to 600, so 450 is a quarter of the way and gives 25. 451
        // gives 25.5, rounded to 26, and 550 gives 75 although the pointer is far above. The
        // release at 300 lies left of the slider and is held at 0.
        world.Press(new(450, 500));
        world.MoveTo(new(451, 500));
        world.MoveTo(new(550, 900));
        world.Release(new(300, 500));
        Assert.Equal("25, 26, 75, 0", Read());
        // Measured from the right edge at 600, x = 450 is 150 of 200 units away, hence 75, and the
        // fill covers 450 to 600.
        slider.From = Side.Right;
        world.Tap(new Vector2(450, 500));
        Assert.Equal("75", Read());
        Assert.Equal(new Rect(450, 490, 150, 20), fill.WorldRect);
        // Lowering Max below the current 75 pulls the value down to 50 and reports it like any
        // other change.
        slider.Max = 50;
        Assert.Equal("50", Read());
    }

    [Fact]
    public void A_drop_down_opens_in_front_of_everything_and_closes_with_a_choice()
    {
        var it = SceneObject.Detached("level", rectangle: true);
        it.Rect.Size = new(200, 40);
        var choice = it.Add<DropDown>();
        choice.Caption = new SceneObject("caption", it.Transform).Add<Label>();
        choice.List = new SceneObject("list", it.Transform);
        // The list hangs below the control: it starts at the control's lower edge, 40 under its
        // top, and ends 100 under its bottom. With the control at y 520 to 560 it covers 420 to
        // 520.
        choice.List.Rect.Stretch(top: 40, bottom: -100);
        choice.List.Add<VerticalLayout>();
        choice.Entry = new SceneObject("entry", choice.List.Transform).Add<Toggle>();
        choice.Entry.Rect.Size = new(200, 30);
        new SceneObject("text", choice.Entry.Transform).Add<Label>();
        choice.Options = ["等级", "稀有度", "顺序"];
        choice.Changed += index => log.Add($"{index}");

        // Its own place is masked, another button lies where the list opens.
        var mask = new SceneObject("mask", canvas.Transform);
        mask.Rect.Size = new(200, 40);
        mask.Add<Mask>();
        it.Transform.SetParent(mask.Transform, keepWorld: false);
        var behind = Make<Button>();
        behind.Rect.Position = new(960, 469);
        behind.Clicked += () => log.Add("behind");
        Assert.Equal("等级", choice.Caption.Text);
        Assert.False(choice.List.Active);

        world.Tap(choice);
        var area = choice.List.Rect.WorldRect;
        Assert.Equal(new Rect(860, 420, 200, 100), area);
        // The point is y = 475. Entries are 30 high from 520 downwards, so the second one, from
        // 490 to 460, is hit and index 1 is reported.
        world.Tap(area.Center + new Vector2(0, 5));
        Assert.Equal("1", Read());
        Assert.Equal(("稀有度", false, false), (choice.Caption.Text, choice.IsOpen, choice.List.Active));

        world.Tap(choice);
        Assert.Equal(area, choice.List.Rect.WorldRect);
        // A tap outside the list closes it without a choice, so nothing is logged.
        world.Tap(new Vector2(500, 500));
        Assert.False(choice.IsOpen);
        world.Tap(choice);
        // Destroyed while open, the control must leave nothing behind that still catches the tap
        // on the button.
        it.Destroy();
        world.Step();
        world.Tap(behind);
        Assert.Equal("behind", Read());
    }

    [Fact]
    public void A_joystick_points_where_it_is_pushed_until_it_is_let_go()
    {
        var stick = Make<Joystick>();
        stick.Knob = new SceneObject("knob", stick.Transform).Rect;
        stick.Reach = 50;
        // 10 units up with a reach of 50 gives 10 / 50 = 0.2.
        world.Press(new(500, 510));
        Assert.Equal(new(0, 0.2f), stick.Direction);
        // The offset (-75, 100) is 125 long, beyond the reach, so the direction is cut to length
        // 1: (-0.6, 0.8). The knob stops 50 units out, at (500 - 30, 500 + 40). Comparing as text
        // keeps float rounding out of it.
        world.MoveTo(new(425, 600));
        Assert.Equal(new Vector2(-0.6f, 0.8f).ToString(), stick.Direction.ToString());
        Assert.Equal(new Vector2(470, 540).ToString(), ((Vector2)stick.Knob.Position).ToString());
        world.Release(new(425, 600));
        Assert.Equal(Vector2.Zero, stick.Direction);
    }
}

namespace Engine.Tests;

public sealed class PointerTests : IDisposable
{
    private readonly World world = new();
    private readonly Canvas canvas = Canvas.Create("canvas");
    private readonly List<string> log = [];

    public void Dispose() => world.Dispose();

    private sealed class Ear : Component, IPressHandler, IClickHandler, IHoverHandler, IDragHandler, IDropHandler, IScrollHandler
    {
        public List<string> Log = null!;
        public string Deaf = "";
        public bool Wants(PointerEventKind kind) => !Deaf.Contains(kind.ToString());
        private void Note(string what) => Log.Add($"{Owner.Name} {what}");
        void IPressHandler.OnPress(PointerEvent e) => Note("press");
        void IPressHandler.OnRelease(PointerEvent e) => Note("release");
        void IPressHandler.OnPressLost(PointerEvent e) => Note("press lost");
        void IClickHandler.OnClick(PointerEvent e) => Note($"click{(e.Clicks > 1 ? e.Clicks : "")}");
        void IHoverHandler.OnEnter(PointerEvent e) => Note("enter");
        void IHoverHandler.OnExit(PointerEvent e) => Note("exit");
        void IDragHandler.OnBeginDrag(PointerEvent e) => Note("begin");
        void IDragHandler.OnDrag(PointerEvent e) => Note($"drag {e.Delta.x:0}");
        void IDragHandler.OnEndDrag(PointerEvent e) => Note("end");
        void IDropHandler.OnDrop(PointerEvent e) => Note($"drop {e.Dragged?.Name}");
        void IScrollHandler.OnScroll(PointerEvent e) => Note($"scroll {e.Wheel.y}");
    }

    private Ear Box(string name, float x, float y, float size, Transform? parent = null, string deaf = "")
    {
        var it = new SceneObject(name, parent ?? canvas.Transform);
        it.Rect.Size = new(size, size);
        it.Rect.Position = new(x, y);
        var ear = it.Add<Ear>();
        (ear.Log, ear.Deaf) = (log, deaf);
        return ear;
    }

    private string Read()
    {
        var text = string.Join(", ", log);
        log.Clear();
        return text;
    }

    [Fact]
    public void What_is_covered_cannot_be_tapped()
    {
        var button = Box("button", 100, 100, 80);
        world.Tap(button);
        Assert.Contains("button click", Read());

        Box("shade", 100, 100, 200);
        Assert.Contains("shade", Assert.Throws<InvalidOperationException>(() => world.Tap(button)).Message);
        Assert.Equal("", Read());
    }

    [Fact]
    public void A_click_is_a_press_and_a_release_on_the_same_thing()
    {
        Box("a", 100, 100, 80);
        Box("b", 300, 100, 80);
        world.Tap(new Vector2(100, 100));
        Assert.Equal("a enter, a press, a release, a click", Read());
        world.Tap(new Vector2(100, 100));
        Assert.Equal("a press, a release, a click2", Read());
        world.Press(new(103, 100));
        world.Input.Post(new(InputKind.PointerMove) { Position = new(300, 100) });
        Assert.Equal("a press", Read());
        world.Release(new(300, 100));
        Assert.Equal("a press lost, a begin, a drag 197, b drop a, a end, a exit, b enter", Read());
    }

    [Fact]
    public void A_trembling_hand_still_clicks()
    {
        Box("a", 100, 100, 80);
        world.Press(new(100, 100));
        world.MoveTo(new(105, 102));
        world.Release(new(105, 102));
        Assert.Equal("a enter, a press, a release, a click", Read());
    }

    [Fact]
    public void What_an_object_does_not_want_goes_to_those_above()
    {
        var list = Box("list", 200, 200, 300, deaf: "Press Click");
        Box("item", 200, 200, 80, list.Transform, deaf: "BeginDrag Drop Scroll Enter");
        world.Tap(new Vector2(200, 200));
        world.Input.Post(new(InputKind.Wheel) { Wheel = new(0, -1) });
        world.Step();
        Assert.Equal("list enter, item press, item release, item click, list scroll -1", Read());
        world.Press(new(200, 200));
        world.MoveTo(new(220, 200));
        world.Release(new(225, 200));
        Assert.Equal("item press, item press lost, list begin, list drag 20, list drag 5, list drop list, list end", Read());
    }

    [Fact]
    public void The_frontmost_gets_it()
    {
        var behind = Box("behind", 100, 100, 80);
        var front = Box("front", 100, 100, 80);
        string Hit()
        {
            log.Clear();
            world.Tap(new Vector2(100, 100));
            return log.Last().Split(' ')[0];
        }
        Assert.Equal("front", Hit());
        behind.Transform.SetLast();
        Assert.Equal("behind", Hit());

        var other = Canvas.Create("other", order: 5);
        var window = new SceneObject("window", other.Transform).Add<Canvas>();
        var inWindow = Box("window item", 100, 100, 80, window.Transform);
        Assert.Equal("window", Hit());
        (window.OwnOrder, window.Order) = (true, -1);
        Assert.Equal("behind", Hit());
        window.Order = 0;
        canvas.Order = 1;
        Assert.Equal("behind", Hit());
        window.Order = 2;
        Assert.Equal("window", Hit());

        inWindow.Owner.Add<CanvasGroup>().BlocksPointer = false;
        Assert.Equal("behind", Hit());
        inWindow.Get<CanvasGroup>()!.BlocksPointer = true;
        var mask = window.Owner.Add<Mask>();
        window.Rect.Position = new(500, 500);
        inWindow.Rect.Position = new(100, 100);
        Assert.Equal("behind", Hit());
        mask.Enabled = false;
        Assert.Equal("window", Hit());

        var cover = new SceneObject("cover", other.Transform).Add<Image>();
        cover.Rect.Stretch();
        log.Clear();
        world.Tap(new Vector2(100, 100));
        Assert.DoesNotContain("click", Read());
        cover.BlocksPointer = false;
        Assert.Equal("window", Hit());
    }

    [Fact]
    public void Two_taps_in_one_frame_reach_only_what_is_there_by_then()
    {
        var clicks = 0;
        var button = new SceneObject("button", canvas.Transform).Add<Button>();
        button.Clicked += () =>
        {
            clicks++;
            new SceneObject("cover", canvas.Transform).Add<Image>().Rect.Stretch();
        };
        for (var i = 0; i < 2; i++)
        {
            world.Input.Post(new(InputKind.PointerDown) { Position = button.Rect.WorldRect.Center });
            world.Input.Post(new(InputKind.PointerUp) { Position = button.Rect.WorldRect.Center });
        }
        world.Step();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Buttons_are_deaf_while_every_event_source_is_off()
    {
        Box("a", 100, 100, 80);
        var lobby = new SceneObject("lobby").Add<EventSource>();
        lobby.Enabled = false;
        world.Tap(new Vector2(100, 100));
        Assert.Equal("", Read());
        var battle = new SceneObject("battle").Add<EventSource>();
        world.Tap(new Vector2(100, 100));
        Assert.EndsWith("a click", Read());
        battle.Owner.Destroy();
        world.Step();
        world.Tap(new Vector2(100, 100));
        Assert.Equal("a exit", Read());
    }

    [Fact]
    public void Leaving_the_window_with_a_button_held_is_no_click()
    {
        Box("a", 100, 100, 80);
        world.Press(new(100, 100));
        Read();
        world.App.SetFocus(false);
        world.Input.ReleaseAll();
        world.Step();
        Assert.Equal("a press lost", Read().Split(", ")[0]);
        Assert.DoesNotContain("click", Read());
    }

    private sealed class Picker(SceneObject thing) : IPointerPicker
    {
        public int Order => 0;
        public SceneObject? Pick(Vector2 pixels) => pixels.x < 500 ? thing : null;
    }

    [Fact]
    public void Things_of_the_world_are_found_where_no_canvas_is()
    {
        var card = new SceneObject("card").Add<Ear>();
        card.Log = log;
        world.System<InputRouter>().Add(new Picker(card.Owner));
        Box("button", 100, 100, 80);
        world.Tap(new Vector2(100, 100));
        Assert.EndsWith("button click", Read());
        world.Tap(new Vector2(300, 100));
        Assert.Equal("button exit, card enter, card press, card release, card click", Read());
    }

    [Fact]
    public void Triggers_hear_what_they_were_told_to()
    {
        var list = Box("list", 200, 200, 300);
        var zone = new SceneObject("zone", list.Transform).Add<EventTrigger>();
        var moved = 0f;
        zone.On(PointerEventKind.Drag, e => moved += e.Delta.x);
        world.Drag(zone, new Vector2(40, 0));
        Assert.Equal(40, moved);
        Assert.Equal("list enter, list press, list press lost, list drop zone", Read());
        zone.Clear();
        world.Drag(zone, new Vector2(40, 0));
        Assert.Equal(40, moved);
        Assert.Contains("list begin", Read());
    }
}

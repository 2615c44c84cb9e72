namespace Engine.Tests;

public sealed class ScrollViewTests : IDisposable
{
    private readonly World world = new();
    private readonly ScrollView view;
    private readonly ScrollBar bar;
    private int changes;

    public ScrollViewTests()
    {
        // Built as a template is: all in place before anything wakes. The window is 200 x 300 around (960, 540).
        var it = SceneObject.Detached("view", rectangle: true);
        it.Rect.Size = new(200, 300);
        view = it.Add<ScrollView>();
        view.Content = new SceneObject("content", it.Transform).Rect;
        view.Content.Pivot = new(0.5f, 1);
        view.Content.Owner.Add<VerticalLayout>();
        view.Content.Owner.Add<FitToContent>();

        var track = new SceneObject("bar", it.Transform);
        (track.Rect.Size, track.Rect.LocalPosition) = (new(10, 300), new(200, 0));
        bar = track.Add<ScrollBar>();
        bar.Thumb = new SceneObject("thumb", track.Transform).Rect;
        bar.Thumb.Stretch();
        view.VerticalBar = bar;
        view.Changed += _ => changes++;
        it.Transform.SetParent(Canvas.Create("canvas").Transform, keepWorld: false);
    }

    public void Dispose() => world.Dispose();

    private void Fill(int rows)
    {
        for (var i = 0; i < rows; i++)
            new SceneObject($"{i}", view.Content).Rect.Height = 100;
        Wait(1);
    }

    private void Wait(float seconds)
    {
        for (; seconds > 0; seconds -= 1 / 60f)
            world.Step();
    }

    /// <summary>How much of the content has gone out at the top.</summary>
    private float Above => MathF.Round(view.Content.WorldRect.Top - view.Rect.WorldRect.Top, 2);

    [Fact]
    public void Short_content_stays_at_the_top_and_needs_no_bar()
    {
        Fill(2);
        Assert.Equal((0, 1, false), (Above, view.VerticalPosition, bar.Owner.Active));
        world.Drag(view, new Vector2(0, 100));
        Wait(1);
        Assert.Equal(0, Above);
    }

    [Fact]
    public void A_part_is_brought_into_sight_on_the_shortest_way()
    {
        Fill(10);
        var rows = view.Content.Children;
        var places = new List<float>();
        foreach (var row in (int[])[5, 4, 9, 7, 6, 0])
        {
            view.Show((RectTransform)rows[row]);
            places.Add(Above);
        }
        Assert.Equal([300, 300, 700, 700, 600, 0], places);
    }

    [Fact]
    public void Content_follows_the_hand_gives_way_beyond_its_end_and_returns()
    {
        Fill(10);
        Assert.Equal(0, Above);
        world.Press(new(960, 540));
        world.MoveTo(new(960, 500));
        Assert.InRange(Above, -39, -10);
        world.MoveTo(new(960, 640));
        Assert.Equal(100, Above);
        Wait(0.5f);
        world.Release(new(960, 640));
        Wait(1);
        Assert.Equal(100, Above);
        Assert.Equal(1 - 100 / 700f, view.VerticalPosition, 0.001f);

        // A quick push glides on, and a touch stops it.
        world.Drag(view, new Vector2(0, 100));
        var then = Above;
        Wait(0.1f);
        Assert.True(Above > then);
        world.Press(new(960, 540));
        then = Above;
        Wait(0.1f);
        Assert.Equal(then, Above);
    }

    [Fact]
    public void Wheel_bar_and_code_move_it_within_its_ends()
    {
        Fill(10);
        changes = 0;
        Wait(0.1f);
        Assert.Equal(0, changes);
        world.Scroll(view, -1);
        Assert.Equal(90, Above);
        Assert.Equal(1, changes);
        world.Scroll(view, 5);
        Assert.Equal(0, Above);

        // The thumb is 90 of 300 units long, and stands at the top.
        Assert.Equal(new Rect(1155, 600, 10, 90).ToString(), bar.Thumb.WorldRect.ToString());
        world.Drag(bar.Thumb.Owner.Add<Image>(), new Vector2(0, -105));
        Assert.Equal(0.5f, view.VerticalPosition, 0.001f);
        view.VerticalPosition = 0;
        world.Step();
        Assert.Equal((700, 0), (Above, bar.Value));

        view.Content.Owner.DestroyChildren();
        Fill(4);
        Assert.Equal(100, Above);
    }

    [Fact]
    public void A_view_in_a_group_grows_with_its_content_and_then_scrolls()
    {
        var group = new SceneObject("group", view.Transform.Parent).Add<VerticalLayout>();
        group.FitHeight = true;
        view.Transform.SetParent(group.Transform, keepWorld: false);
        view.GrowsTo = 250;
        Fill(2);
        Assert.Equal((200, false), (view.Rect.Height, bar.Owner.Active));
        Fill(1);
        Assert.Equal((250, true), (view.Rect.Height, bar.Owner.Active));
    }
}

public sealed class LongListTests : IDisposable
{
    private readonly World world = new();
    private readonly ScrollView view;
    private readonly LongList list;
    private readonly List<int> made = [];

    public LongListTests()
    {
        // Three rows of two tiles are in sight, and a part of the fourth is near.
        var it = SceneObject.Detached("view", rectangle: true);
        it.Rect.Size = new(200, 300);
        view = it.Add<ScrollView>();
        view.Content = new SceneObject("content", it.Transform).Rect;
        view.Content.AnchorMin = view.Content.AnchorMax = view.Content.Pivot = new(0.5f, 1);
        view.Content.Width = 200;
        view.Content.Owner.Add<GridLayout>();
        view.Content.Owner.Add<FitToContent>();
        list = view.Content.Owner.Add<LongList>();
        it.Transform.SetParent(Canvas.Create("canvas").Transform, keepWorld: false);
        Fill(1000);
    }

    public void Dispose() => world.Dispose();

    private void Fill(int count) => list.Fill(Enumerable.Range(0, count), i =>
    {
        made.Add(i);
        return new SceneObject($"{i}", view.Content).Add<Image>();
    });

    private IEnumerable<string> Awake => view.Content.Children.Where(row => row.Owner.Active).Select(row => row.Owner.Name);

    private static IEnumerable<string> Names(int from, int to) => Enumerable.Range(from, to - from).Select(i => $"{i}");

    [Fact]
    public void A_row_is_made_once_when_it_comes_into_sight()
    {
        Assert.Equal(Names(0, 8), Awake);
        Assert.Equal(50_000, view.Content.Height);
        world.Step();

        view.VerticalPosition = 0;
        world.Step();
        Assert.Equal(Names(992, 1000), Awake);
        Assert.Equal(view.Rect.WorldRect.y, view.Content.Children[999].Owner.Rect.WorldRect.y, 0.1f);

        view.VerticalPosition = 1;
        world.Step();
        Assert.Equal(Names(0, 8), Awake);
        Assert.Equal(16, made.Count);
    }

    [Fact]
    public void Filled_anew_it_keeps_its_place()
    {
        view.VerticalPosition = 0.5f;
        world.Step();
        var before = Awake.ToList();
        Fill(1000);
        Assert.Equal(before, Awake);
        world.Step();
        Assert.Equal(before, Awake);

        // What stood there is gone, and the rest comes into sight.
        Fill(3);
        for (var i = 0; i < 90; i++)
            world.Step();
        Assert.Equal(Names(0, 3), Awake);
    }
}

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

/*
 * Tests a scrolling list that makes its rows when they come into sight. The constructor builds a
 * scroll view with a two-column grid, attaches it to a canvas and fills it with 1000 items. Fill's
 * callback notes each made item in made, and Awake names the active children, so the tests can
 * tell what was created from what is showing.
 */
namespace Engine.Tests;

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
        // Anchored and pivoted at its top centre, so the content grows downwards as the list gets
        // longer.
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

    /// <summary>
    /// Evaluated anew on each use. A test that compares with an earlier state has to copy it first.
    /// </summary>
    private IEnumerable<string> Awake => view.Content.Children.Where(row => row.Owner.Active).Select(row => row.Owner.Name);

    private static IEnumerable<string> Names(int from, int to) => Enumerable.Range(from, to - from).Select(i => $"{i}");

    [Fact]
    public void A_row_is_made_once_when_it_comes_into_sight()
    {
        Assert.Equal(Names(0, 8), Awake);
        // 1000 items in two columns are 500 rows of 100 each, so the height covers items that
        // haven't been made.
        Assert.Equal(50_000, view.Content.Height);
        world.Step();

        // 0 is the lower end and 1 the upper. The last item's lower edge must then meet that of
        // the view.
        view.VerticalPosition = 0;
        world.Step();
        Assert.Equal(Names(992, 1000), Awake);
        Assert.Equal(view.Rect.WorldRect.y, view.Content.Children[999].Owner.Rect.WorldRect.y, 0.1f);

        view.VerticalPosition = 1;
        world.Step();
        Assert.Equal(Names(0, 8), Awake);
        // Eight at the top and eight at the bottom: jumping makes nothing in between, and coming
        // back reuses the first eight.
        Assert.Equal(16, made.Count);
    }

    [Fact]
    public void Filled_anew_it_keeps_its_place()
    {
        view.VerticalPosition = 0.5f;
        world.Step();
        var before = Awake.ToList();
        Fill(1000);
        // Checked before a step too, so the same rows must be awake as soon as Fill returns.
        Assert.Equal(before, Awake);
        world.Step();
        Assert.Equal(before, Awake);

        // What stood there is gone, and the rest comes into sight.
        Fill(3);
        // Three items are two rows, or 200 units, less than the view's 300. The steps give the
        // scroll position time to come back from the middle of the old list.
        for (var i = 0; i < 90; i++)
            world.Step();
        Assert.Equal(Names(0, 3), Awake);
    }
}

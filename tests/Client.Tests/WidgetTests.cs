/*
 * Checks windows and their widgets, then two timed effects. House is a window with a list of Row
 * widgets, and both write what happens to them into told. The constructor empties told, registers
 * bare templates for the two classes and shows House; a test then fills, hides or closes it and
 * compares told or Rows. Frames run only when a test asks, so work spread over several can be
 * looked at in between.
 */
namespace Client.Tests;

public sealed class WidgetTests : IDisposable
{
    private static readonly List<string> told = [];

    private readonly GameWorld game = new();
    private readonly House house;

    public WidgetTests()
    {
        told.Clear();
        // ShowWindow needs the template of House, so the templates come first.
        TestWindows.Add(game.World, typeof(House), typeof(Row));
        house = UIManager.Instance.ShowWindow<House>()!;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Widgets_come_and_go_with_their_window()
    {
        house.Fill(1);
        house.Rows[0].AddInner();
        told.Clear();
        house.Show(false);
        house.Show(true);
        house.Show(true);
        house.Close();
        // Widgets are told before their window, the inner row as well as the outer. The second
        // Show(true) changes nothing and is silent, and Close reports no hiding.
        Assert.Equal([
            "Row hidden", "Row hidden", "House hidden",
            "Row visible", "Row visible", "House visible",
            "Row gone", "Row gone", "House gone"], told);
    }

    [Fact]
    public void A_list_has_as_many_rows_as_are_needed_and_uses_them_again()
    {
        house.Fill(5);
        var first = house.Rows[0];
        house.Fill(2);
        Assert.Equal(2, house.Rows.Count);
        Assert.Same(first, house.Rows[0]);
        Assert.Equal(house.SortingOrder, first.SortingOrder);
        Assert.Same(house, first.OwnerWindow);
        game.World.Step();
        // Rows is short at once, but the children in the scene are counted only after a frame has
        // run.
        Assert.Equal(2, house.List.Transform.Children.Count);
    }

    [Fact]
    public void A_long_list_is_filled_over_several_frames()
    {
        var filled = house.FillSlowly(10);
        // Four rows a frame, the first four before the call returns: 4, then 8, then 10.
        Assert.Equal(4, house.Rows.Count);
        game.World.Step();
        Assert.Equal(8, house.Rows.Count);
        game.World.Complete(filled);
        Assert.Equal(Enumerable.Range(0, 10), house.Rows.Select(row => row.Number));
    }

    [Fact]
    public void A_list_that_is_filled_anew_meanwhile_has_the_new_length()
    {
        var old = house.FillSlowly(10);
        house.Fill(3);
        game.World.Complete(old);
        // The older filling must give way to the newer one, or it would go on to ten rows.
        Assert.Equal(3, house.Rows.Count);

        old = house.FillSlowly(10);
        house.Close();
        // Closing has to let the filling end as well, without leaving a living row behind.
        game.World.Complete(old);
        Assert.All(house.Rows, row => Assert.True(row.IsDestroyed));
    }

    [Fact]
    public void Rows_tell_what_is_done_to_them()
    {
        house.Fill(1);
        var row = house.Rows[0];
        row.Rect.Size = new(200, 100);
        row.BindClickEvent(_ => told.Add("old"));
        // This replaces the first handler, so "old" is not heard.
        row.BindClickEvent(row => told.Add($"click {row.EventParam1} {row.EventParam2 ?? "-"}"), "甲");
        row.BindPressEvent((_, isDown, _) => told.Add($"press {isDown}"), "乙");
        told.Clear();
        row.Owner.Add<Image>();
        game.Wait(0.3f);
        game.World.Tap(row.Get<Button>()!);
        // The two bindings share EventParam1, so the click gets 乙 from the later one and not its
        // own 甲.
        Assert.Equal(["press True", "press False", "click 乙 -"], told);
    }

    [Fact]
    public void Code_outside_a_window_can_add_widgets_to_it()
    {
        var (key, list) = (UIManager.TemplateOf(nameof(Row)), house.List.Transform);
        Row[] rows =
        [
            UIWindowWidget.CreateByPath<Row>(key, house, list, visible: false)!,
            UIWindowWidget.CreateByTemplate<Row>(house, World.Current.Assets.Get<SceneObject>(key)!, list)!,
            UIWindowWidget.CreateByType<Row>(house)!,
        ];
        // Given no parent, CreateByType puts the row straight into the window.
        Assert.Equal([list, list, house.Transform], rows.Select(row => row.Transform.Parent));
        Assert.Equal([false, true, true], rows.Select(row => row.Visible));
        Assert.Null(UIWindowWidget.CreateByPath<Row>("none.prefab", house));
        house.Close();
        Assert.All(rows, row => Assert.True(row.IsDestroyed));
    }

    [Fact]
    public void A_widget_hears_events_until_it_is_gone()
    {
        house.Fill(1);
        told.Clear();
        GameEventManager.Instance.Send(ClientEventID.OnRoleLevelUp, "石磐", 3);
        // Fill(0) destroys the row and its listener goes with it, so level 4 is not heard.
        house.Fill(0);
        GameEventManager.Instance.Send(ClientEventID.OnRoleLevelUp, "石磐", 4);
        Assert.Equal(["石磐 3", "Row gone"], told);
    }

    private sealed class House : UIWindow
    {
        public List<Row> Rows { get; } = [];
        public SceneObject List => Owner.Find("List")!;

        public void Fill(int count) => AdjustIconNum(Rows, count, List.Transform);
        public Task FillSlowly(int count) => AsyncAdjustIconNum(Rows, count, List.Transform, 4, (row, i) => row.Number = i);

        protected override void OnVisible() => told.Add("House visible");
        protected override void OnHidden() => told.Add("House hidden");
        protected override void OnDespawn() => told.Add("House gone");
    }

    private sealed class Row : UIEventItem<Row>
    {
        public int Number { get; set; }

        /// <summary>
        /// The test templates each have an empty List, so a row can hold rows of its own.
        /// </summary>
        public void AddInner() => CreateWidgetByType<Row>("List");

        /// <summary>
        /// AddUIEvent ties the listener to the row, so no code here has to remove it.
        /// </summary>
        protected override void RegisterEvent() => AddUIEvent<string, int>(ClientEventID.OnRoleLevelUp, (card, level) => told.Add($"{card} {level}"));
        protected override void OnVisible() => told.Add("Row visible");
        protected override void OnHidden() => told.Add("Row hidden");
        protected override void OnDespawn() => told.Add("Row gone");
    }
}

public sealed class EffectTests : IDisposable
{
    private readonly GameWorld game = new();
    private readonly Canvas canvas = Canvas.Create("effects");

    public void Dispose() => game.Dispose();

    [Fact]
    public void Children_appear_one_after_another()
    {
        var list = new SceneObject("list", canvas.Transform);
        for (var i = 0; i < 3; i++)
            _ = new SceneObject($"{i}", list.Transform);
        list.Add<FadeInChildrenHelper>().m_Duration = 0.1f;
        game.Wait(0.15f);
        Assert.Equal(1, Alpha(0));
        // The fades take turns of 0.1 s: at 0.15 s the second has run for about 0.05 s, so its
        // alpha is near a half.
        Assert.InRange(Alpha(1), 0.3f, 0.9f);
        Assert.Equal(0, Alpha(2));
        game.Wait(0.2f);
        // The last fade ends at about 0.3 s, and 0.35 s have passed.
        Assert.Equal(1, Alpha(2));

        float Alpha(int child) => list.Transform.Children[child].Owner.Get<CanvasGroup>()!.Alpha;
    }

    [Fact]
    public void Pictures_follow_each_other_and_the_last_one_waits()
    {
        var head = new SceneObject("head", canvas.Transform);
        var image = head.Add<Image>();
        Sprite[] pictures = [.. Enumerable.Range(0, 3).Select(_ => new Sprite(new Texture(1, 1, null)))];
        var animation = head.Add<ImageAnimation>();
        animation.SetConfig(new() { Heads = [.. pictures], Interval = 0.25f, Loop = true, LoopIntervalRange = new(1, 1) });
        animation.Play();
        // Picture 2 is first read at 0.5 s and again until 1.25 s. The pause of 1 s takes the
        // place of its interval; were it added on top, the reading at 1.5 s would still be 2.
        Assert.Equal([0, 1, 2, 2, 2, 2, 0], Enumerable.Range(0, 7).Select(_ =>
        {
            var now = Array.IndexOf(pictures, image.Sprite);
            game.Wait(0.25f);
            return now;
        }));

        animation.SetConfig(new() { Heads = [.. pictures], Interval = 0.25f });
        animation.autoHide = true;
        animation.Play();
        game.Wait(1);
        // Without Loop the run ends after 0.75 s: the last picture stays set, and autoHide makes
        // the object inactive.
        Assert.Equal((pictures[2], false, false), (image.Sprite, animation.isPlaying, head.Active));
    }
}

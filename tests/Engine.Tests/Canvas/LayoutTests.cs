/*
 * Tests how layout groups, fitters, anchors and canvas scaling place rectangles, and when that
 * work is done. Box and Text make children of known size, Row, Grid and Wish build the usual
 * groups from them, and Places writes the result as text measured from the parent's upper left
 * corner. Many checks read a rectangle right after a change without a world step, because reading
 * a place brings the layout up to date first. Other tests count Layout.Rounds to prove that
 * nothing is arranged without need.
 */
using System.Globalization;

namespace Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    private readonly World world = new();
    private readonly Canvas canvas = Canvas.Create("canvas");

    public void Dispose() => world.Dispose();

    private static RectTransform Box(Transform parent, float width, float height, string name = "box")
    {
        var rect = new SceneObject(name, parent).Rect;
        rect.Size = new(width, height);
        return rect;
    }

    private static Label Text(Transform parent, string text, float width = 100)
    {
        var label = Box(parent, width, 30).Owner.Add<Label>();
        label.Text = text;
        label.Style = new() { Size = 10, LineHeight = 2 };
        return label;
    }

    /// <summary>The children's places as "left,top width x height", seen from the top left of their parent.</summary>
    private static string Places(RectTransform parent)
    {
        // World y grows upwards, so the distance from the top is the parent's Top minus the
        // child's. Inactive children are listed too, which matters when a test picks an entry by
        // index.
        var outer = parent.WorldRect;
        return string.Join(" | ", parent.Children.Cast<RectTransform>().Select(child =>
        {
            var rect = child.WorldRect;
            return string.Create(CultureInfo.InvariantCulture, $"{rect.x - outer.x:0.#},{outer.Top - rect.Top:0.#} {rect.width:0.#}x{rect.height:0.#}");
        }));
    }

    /// <summary>
    /// Each case has a name for the failure message, a step that fills a 300 x 100 box, and the
    /// expected places.
    /// </summary>
    public static TheoryData<string, Action<SceneObject>, string> Groups => new()
    {
        { "side by side in their own sizes", it => Row(it), "0,0 50x20 | 60,0 70x40" },
        { "padding and alignment", it =>
            {
                // Padding runs left, top, right, bottom. The row ends at 300 - 15 = 285, so its
                // 130 units start at 155. Between 6 and 86 the middle is 46, which puts the child
                // of height 20 at 36 and the one of height 40 at 26.
                var row = Row(it);
                (row.Padding, row.Across, row.Down) = (new(5, 6, 15, 14), Align.End, Align.Middle);
            }, "155,36 50x20 | 215,26 70x40" },
        { "standing apart over the whole width", it => Row(it).ExpandWidth = true, "0,0 50x20 | 145,0 70x40" },
        { "sharing the whole room", it =>
            {
                // Fitting replaces the boxes' own sizes, and expanding splits the room evenly:
                // (300 - 10) / 2 = 145 for each.
                var row = Row(it);
                (row.FitWidth, row.FitHeight, row.ExpandWidth, row.ExpandHeight) = (true, true, true, true);
            }, "0,0 145x100 | 155,0 145x100" },
        { "one below the other, sized by their texts", it =>
            {
                // Four characters make 40 x 20. The second text is as wide as its longer line, 5 *
                // 5 = 25, and two lines high. It starts at 20 + 3 = 23.
                Text(it.Transform, "四个字符");
                Text(it.Transform, "two\nlines");
                var column = it.Add<VerticalLayout>();
                (column.FitWidth, column.FitHeight, column.Spacing) = (true, true, 3);
            }, "0,0 40x20 | 0,23 25x40" },
        { "wishes against too little room: all give way as far as they can", it =>
            {
                var column = it.Add<VerticalLayout>();
                (column.FitHeight, column.FitWidth, column.ExpandWidth) = (true, true, true);
                // The minimums add up to 80 of 100, so 20 are left for a further wish of 60, which
                // belongs to this child alone: 20 + 20 = 40. The flexible one gets nothing while
                // wishes are unmet.
                Wish(it, 20, 80);
                Wish(it, 60, 60);
                Wish(it, 0, 0, flexible: 1);
            }, "0,0 300x40 | 0,40 300x60 | 0,100 300x0" },
        { "what is left over goes to the flexible", it =>
            {
                it.Add<VerticalLayout>().FitHeight = true;
                // The preferred heights use 40 of 100. The other 60 are split 1 to 3, giving 10 +
                // 15 = 25 and 20 + 45 = 65, while this child, without a flexible share, stays at
                // 10.
                Wish(it, 0, 10);
                Wish(it, 0, 10, flexible: 1);
                Wish(it, 0, 20, flexible: 3);
            }, "0,0 30x10 | 0,10 30x25 | 0,35 30x65" },
        { "a grid takes as many columns as fit", it => Grid(it), "0,0 90x40 | 100,0 90x40 | 200,0 90x40 | 0,45 90x40 | 100,45 90x40" },
        { "a grid of two columns, at the right", it => (Grid(it).Columns, it.Get<GridLayout>()!.Across) = (2, Align.End),
            "110,0 90x40 | 210,0 90x40 | 110,45 90x40 | 210,45 90x40 | 110,90 90x40" },
        { "a grid of two rows fills columns", it => Grid(it).Rows = 2, "0,0 90x40 | 0,45 90x40 | 100,0 90x40 | 100,45 90x40 | 200,0 90x40" },
    };

    /// <summary>
    /// The children and the gap take 50 + 10 + 70 = 130 of the 300 units. Expanding without fitting
    /// adds half of the remaining 170 to each slot but leaves the children's sizes alone, so the
    /// second one starts at 50 + 85 + 10 = 145.
    /// </summary>
    private static HorizontalLayout Row(SceneObject it)
    {
        Box(it.Transform, 50, 20);
        Box(it.Transform, 70, 40);
        var row = it.Add<HorizontalLayout>();
        row.Spacing = 10;
        return row;
    }

    /// <summary>
    /// The children are 1 x 1 to show that the cell decides their size. Three columns take 3 * 90 +
    /// 2 * 10 = 290 of 300. The layout is added here, so a case may call Get for it just after
    /// calling this method.
    /// </summary>
    private static GridLayout Grid(SceneObject it)
    {
        for (var i = 0; i < 5; i++)
            Box(it.Transform, 1, 1);
        var grid = it.Add<GridLayout>();
        (grid.Cell, grid.Spacing) = (new(90, 40), new(10, 5));
        return grid;
    }

    /// <summary>
    /// Sets the height wishes only. The box's own 30 shows up as the width wherever the column
    /// doesn't fit widths. A null flexible leaves that wish unset.
    /// </summary>
    private static void Wish(SceneObject it, float min, float preferred, float? flexible = null)
    {
        var element = Box(it.Transform, 30, 30).Owner.Add<LayoutElement>();
        (element.MinHeight, element.Height, element.FlexibleHeight) = (min, preferred, flexible);
    }

    [Theory, MemberData(nameof(Groups))]
    public void Groups_place_their_children(string what, Action<SceneObject> build, string expected)
    {
        var group = Box(canvas.Transform, 300, 100);
        build(group.Owner);
        // The name of the case goes into the message, since the builder delegate says nothing
        // useful in a failed theory.
        Assert.True(expected == Places(group), $"{what}: {Places(group)}");
    }

    [Fact]
    public void A_list_grows_with_the_texts_in_its_rows()
    {
        var list = Box(canvas.Transform, 100, 10);
        var column = list.Owner.Add<VerticalLayout>();
        (column.FitWidth, column.ExpandWidth, column.FitHeight) = (true, true, true);
        list.Owner.Add<FitToContent>();
        for (var i = 0; i < 2; i++)
        {
            var row = Box(list, 1, 1);
            var texts = row.Owner.Add<HorizontalLayout>();
            (texts.FitWidth, texts.ExpandWidth, texts.FitHeight, texts.Padding) = (true, true, true, new(5, 5, 5, 5));
            // Ten characters need 100, but the row has 100 - 2 * 5 = 90 inside, so the text wraps
            // to two lines: 40 + 10 = 50.
            Text(row, "一二三四五六七八九十");
        }
        Assert.Equal("0,0 100x50 | 0,50 100x50", Places(list));
        Assert.Equal(100, list.Height);

        // One line makes this row 20 + 10 = 30 high, and 30 + 50 = 80. The change has to travel
        // from the label through the row to the list.
        list.Owner.GetBelow<Label>()!.Text = "短";
        Assert.Equal(80, list.Height);
        // Now 50 are left inside, five characters a line, so the long text still takes two lines
        // and the short one stays at 30.
        list.Width = 60;
        Assert.Equal("0,0 60x30 | 0,30 60x50", Places(list));
        list.Children[0].Owner.Active = false;
        Assert.Equal(50, list.Height);
        list.Owner.DestroyChildren();
        Assert.Equal(0, list.Height);
    }

    [Theory]
    [InlineData(AspectMode.HeightFollowsWidth, 100, 50)]
    [InlineData(AspectMode.WidthFollowsHeight, 80, 40)]
    [InlineData(AspectMode.FitInParent, 300, 150)]
    [InlineData(AspectMode.CoverParent, 400, 200)]
    public void Proportions_are_kept(AspectMode mode, float width, float height)
    {
        // The parent is 300 x 200 and the picture 100 x 40. At a ratio of 2, fitting is limited by
        // the parent's width (300 x 150) and covering by its height (400 x 200).
        var picture = Box(Box(canvas.Transform, 300, 200), 100, 40);
        var aspect = picture.Owner.Add<KeepAspect>();
        (aspect.Ratio, aspect.Mode) = (2, mode);
        Assert.Equal(new(width, height), picture.Size);
    }

    [Fact]
    public void A_moved_child_stays_until_something_changes()
    {
        var group = Box(canvas.Transform, 300, 100);
        Row(group.Owner);
        var first = (RectTransform)group.Children[0];
        world.Step();
        // Moving a child by hand doesn't count as a change for the group, so the offset of 7
        // survives the step.
        first.LocalPosition += new Vector3(7, 0);
        world.Step();
        Assert.Equal("7,0 50x20 | 60,0 70x40", Places(group));
        // A new child does count: the whole row is arranged again, and the moved one returns to 0.
        Box(group, 10, 10);
        Assert.Equal("0,0 50x20 | 60,0 70x40 | 140,0 10x10", Places(group));

        first.LocalPosition += new Vector3(7, 0);
        group.Rebuild();
        Assert.StartsWith("0,0 50x20", Places(group));
        // Read before the child leaves, to show that changing the parent keeps the place on
        // screen.
        var place = first.WorldRect;
        first.SetParent(canvas.Transform);
        Assert.Equal(place, first.WorldRect);
    }

    [Fact]
    public void A_running_tween_is_left_alone_and_ends_in_the_place_that_holds_then()
    {
        var group = Box(canvas.Transform, 300, 100);
        Row(group.Owner);
        var second = (RectTransform)group.Children[1];
        var goal = second.AnchoredPosition;
        second.AnchoredPosition += new Vector2(200, 0);
        // The tween waits 0.2 seconds and just 0.15 pass before the check, so the child must still
        // be at 60 + 200 = 260, even though the group was changed twice in between.
        var tween = second.AnchoredMoveTo(goal, 0.5f).After(0.2f);
        world.Step(0.1f);

        // The place is the same after this change...
        group.Owner.Get<HorizontalLayout>()!.Down = Align.Start;
        Box(group, 10, 10);
        world.Step(0.05f);
        Assert.Equal(260, second.WorldRect.x - group.WorldRect.x, 1f);
        while (tween.IsPlaying)
            world.Step(0.1f);
        Assert.Equal(goal, second.AnchoredPosition);

        // ... and another one after this.
        second.AnchoredPosition += new Vector2(200, 0);
        tween = second.AnchoredMoveTo(goal, 0.5f);
        world.Step(0.1f);
        // Hiding the first child moves the second one's proper place from 60 to 0 while the tween
        // still heads for 60. The step after its end lets the group put it right.
        group.Children[0].Owner.Active = false;
        while (tween.IsPlaying)
            world.Step(0.1f);
        world.Step();
        // Entry 1, because the hidden first child is still listed.
        Assert.StartsWith("0,0 70x40", Places(group).Split(" | ")[1]);
    }

    [Fact]
    public void Sides_of_the_parent_hold_a_rectangle()
    {
        var parent = Box(canvas.Transform, 300, 100);
        var box = Box(parent, 10, 10);
        // An inset is a side, a distance and a length: 300 - 20 - 50 = 230. The box stays tied to
        // that side, so a parent of 400 gives 330.
        box.SetInset(Side.Right, 20, 50);
        box.SetInset(Side.Top, 10, 30);
        Assert.Equal("230,10 50x30", Places(parent));
        parent.Size = new(400, 200);
        Assert.Equal("330,10 50x30", Places(parent));

        // Tied to two sides without any length, then anchored to all four: it fills its parent.
        box.SetInset(Side.Left, 0, 0);
        box.SetInset(Side.Top, 0, 0);
        (box.AnchorMin, box.AnchorMax) = (Vector2.Zero, Vector2.One);
        Assert.Equal("0,0 400x200", Places(parent));
    }

    [Fact]
    public void What_does_not_change_is_arranged_once()
    {
        var group = Box(canvas.Transform, 300, 100);
        Row(group.Owner);
        world.Step();
        var rounds = world.System<Layout>().Rounds;
        // Scaling the group changes no size that the layout depends on, so it must not start a new
        // round.
        group.Owner.Transform.LocalScale *= 2;
        for (var i = 0; i < 10; i++)
            world.Step();
        Assert.Equal(rounds, world.System<Layout>().Rounds);
    }

    [Fact]
    public void What_hangs_on_a_side_goes_along_whoever_looks_first()
    {
        var panel = Box(canvas.Transform, 100, 10);
        panel.Owner.Add<VerticalLayout>();
        panel.Owner.Add<FitToContent>();
        Box(panel, 100, 200);
        var foot = Box(panel, 10, 10);
        // Ignored by the column, the foot keeps its inset and adds nothing to the panel's height.
        foot.Owner.Add<LayoutElement>().Ignore = true;
        foot.SetInset(Side.Bottom, 0, 10);
        // The foot is asked before its panel. The panel must first grow to 200 around y = 540, so
        // its bottom is at 440 and the foot's middle at 445. Without that growth the answer would
        // be 540.
        Assert.Equal(445, foot.ToWorld(default).y);
        Assert.Equal(panel.WorldRect.y, foot.WorldRect.y);
    }

    /// <summary>
    /// The scale is the smaller of width / 1920 and height / 1080, so the reference area fits and
    /// the other direction gets extra room. For 2048 x 1536 that is 2048 / 1920, which leaves 1536
    /// / scale = 1440 units of height.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 1920, 1080, 1)]
    [InlineData(2400, 1080, 2400, 1080, 1)]
    [InlineData(2048, 1536, 1920, 1440, 2048 / 1920f)]
    [InlineData(960, 540, 1920, 1080, 0.5f)]
    public void Canvases_keep_the_reference_screen_in_sight(int width, int height, float across, float up, float scale)
    {
        var pixels = Canvas.Create("bars", mode: CanvasMode.Pixels);
        world.Screen.Resize(width, height);
        Assert.Equal(new Rect(0, 0, across, up).ToString(), canvas.Rect.WorldRect.ToString());
        Assert.Equal(scale, canvas.PixelsPerUnit);
        Assert.Equal(new Vector2(10, 20) / scale, canvas.FromPixels(new(10, 20)));
        Assert.Equal(new Rect(0, 0, width, height), pixels.Rect.WorldRect);
        // With Match at 1 the height alone decides the scale, so the canvas is 1080 units high on
        // any of these screens.
        canvas.Match = 1;
        Assert.Equal(1080, canvas.Rect.Height, 0.01f);
    }

    /// <summary>
    /// A component that never settles: it changes its own size whenever it is measured and reads
    /// its place in the middle of the arranging.
    /// </summary>
    private sealed class Restless : CanvasComponent
    {
        public int Asked;

        internal override Wish? Measure(Axis axis)
        {
            Owner.Rect.Size = new(++Asked, 1);
            // Reading WorldRect here must return the size just set. If it started another
            // arrangement, Measure would call itself without end.
            return new(0, Owner.Rect.WorldRect.width, 0);
        }
    }

    [Fact]
    public void Who_asks_for_a_place_while_it_is_arranged_gets_it_as_it_stands()
    {
        var item = Box(canvas.Transform, 10, 10).Owner.Add<Restless>();
        world.Step();
        // The upper limit shows that the layout gives up on a component that keeps changing.
        Assert.InRange(item.Asked, 2, 20);
        // Asked is read before WorldRect. If that read caused another measuring, the width would
        // be larger than the expected number.
        Assert.Equal(item.Asked, item.Owner.Rect.WorldRect.width);
    }
}

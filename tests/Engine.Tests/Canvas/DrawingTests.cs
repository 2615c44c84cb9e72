/*
 * Tests what the renderer hands to its painter: order, colour, clipping and shape of the pictures
 * on a canvas. Picture sets up a coloured image over a given area, a world step draws it, and the
 * checks then read the painter's vertices and calls. Colors does the step and the reading in one
 * go, while tests of shapes step the world themselves and look at vertex positions. The vertices
 * have to be read after a step, as changes to the scene show up there once it has been drawn.
 */
namespace Engine.Tests;

public sealed class DrawingTests : IDisposable
{
    private readonly World world = new();
    private readonly Canvas canvas = Canvas.Create("canvas");

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Position receives the centre of the area, which fits as long as the pivot is in the middle.
    /// A test that moves the pivot has to correct the position afterwards.
    /// </summary>
    private Image Picture(Transform parent, Rect area, Color color)
    {
        var image = new SceneObject("picture", parent).Add<Image>();
        image.Rect.Size = area.Size;
        image.Rect.Position = area.Center;
        image.Color = color;
        return image;
    }

    /// <summary>The colours of all rectangles in the order in which they are drawn.</summary>
    private string Colors()
    {
        world.Step();
        var painter = world.System<Renderer>().Painter;
        var colors = new List<string>();
        // A rectangle has four vertices, and the first one stands for its colour. This holds for
        // plain pictures, not for round ones.
        for (var i = 0; i < painter.Vertices.Length; i += 4)
        {
            // Red is in the lowest byte and alpha in the highest, so opaque green is packed as
            // 0xFF00FF00.
            var packed = painter.Vertices[i].Color;
            colors.Add(Color.FromBytes((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24)).ToString());
        }
        return string.Join(" ", colors);
    }

    [Fact]
    public void Canvases_draw_by_their_order_and_groups_fade_what_is_in_them()
    {
        var red = Picture(canvas.Transform, new(0, 0, 100, 100), Color.Red);
        var window = new SceneObject("window", red.Transform).Add<Canvas>();
        Picture(window.Transform, new(0, 0, 100, 100), Color.Green);
        Picture(canvas.Transform, new(0, 0, 100, 100), Color.Blue);
        Assert.Equal("#FF0000FF #00FF00FF #0000FFFF", Colors());
        // Order has no effect until OwnOrder is set. Up to then the window is drawn at its place
        // in the tree, after its parent red and before blue.
        window.Order = 5;
        Assert.Equal("#FF0000FF #00FF00FF #0000FFFF", Colors());
        window.OwnOrder = true;
        Assert.Equal("#FF0000FF #0000FFFF #00FF00FF", Colors());

        // Alphas multiply down the tree, even into a canvas with its own order: red gets 0.2 * 255
        // = 51, or 33 in hex, and green 0.2 * 0.5 * 255 = 25.5, rounded to 26, or 1A. Blue is
        // outside both groups.
        red.Owner.Add<CanvasGroup>().Alpha = 0.2f;
        window.Owner.Add<CanvasGroup>().Alpha = 0.5f;
        Assert.Equal("#FF000033 #0000FFFF #00FF001A", Colors());
        // Destroying red takes the window and its green picture along, and blue goes with the
        // inactive canvas.
        red.Owner.Destroy();
        canvas.Owner.Active = false;
        Assert.Equal("", Colors());
    }

    [Fact]
    public void A_mask_clips_in_pixels_and_leaves_out_what_is_far_off()
    {
        // Half the reference size, so one canvas unit is half a pixel.
        world.Screen.Resize(960, 540);
        var view = new SceneObject("view", canvas.Transform);
        view.Rect.Size = new(200, 100);
        view.Rect.Position = new(300, 1000);
        view.Add<Mask>();
        Picture(view.Transform, new(250, 900, 500, 500), Color.Red);
        // Starts at x = 900 while the mask ends at 400, so it isn't drawn at all. The red one
        // overlaps the mask and is kept.
        Picture(view.Transform, new(900, 900, 100, 100), Color.Green);
        Picture(canvas.Transform, new(0, 0, 10, 10), Color.Blue);
        Assert.Equal("#FF0000FF #0000FFFF", Colors());
        var calls = world.System<Renderer>().Painter.Calls;
        // The mask covers x 200 to 400 and y 950 to 1050 in units, which is 100 to 200 and 475 to
        // 525 in pixels. Clip regions count from the top, so y becomes 540 - 525 = 15.
        Assert.Equal(new Texture.Region(100, 15, 100, 50), calls[0].State.Clip);
        Assert.Null(calls[1].State.Clip);
    }

    /// <summary>
    /// The text gives the lower left and upper right corner of what is left of a 100 x 100 picture.
    /// Round fills begin at the top: a quarter clockwise leaves the upper right quarter. Amount is
    /// a share of the sweep, so half of 180 degrees gives that same quarter.
    /// </summary>
    public static TheoryData<Fill, float, float, string> Fills => new()
    {
        { Fill.ToRight, 0.25f, 360, "(0, 0) (25, 100)" },
        { Fill.ToLeft, 0.25f, 360, "(75, 0) (100, 100)" },
        { Fill.ToTop, 0.25f, 360, "(0, 0) (100, 25)" },
        { Fill.ToBottom, 0.25f, 360, "(0, 75) (100, 100)" },
        { Fill.Clockwise, 0.25f, 360, "(50, 50) (100, 100)" },
        { Fill.Counterclockwise, 0.5f, 360, "(0, 0) (50, 100)" },
        { Fill.Clockwise, 1, 360, "(0, 0) (100, 100)" },
        { Fill.Clockwise, 0.5f, 180, "(50, 50) (100, 100)" },
    };

    [Theory, MemberData(nameof(Fills))]
    public void Pictures_fill_in_all_directions(Fill fill, float amount, float sweep, string expected)
    {
        var image = Picture(canvas.Transform, new(0, 0, 100, 100), Color.Red);
        (image.Kind, image.Fill, image.Amount, image.FillSweep) = (ImageKind.Filled, fill, amount, sweep);
        world.Step();
        var points = world.System<Renderer>().Painter.Vertices.ToArray().Select(vertex => vertex.Position).ToArray();
        // Abs keeps a tiny negative coordinate from being printed as "-0".
        Assert.Equal(expected, $"({points.Min(p => MathF.Abs(p.x)):0}, {points.Min(p => MathF.Abs(p.y)):0}) ({points.Max(p => p.x):0}, {points.Max(p => p.y):0})");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1 << 25)] // from there a tile is too small to change a number
    public void A_pattern_has_as_many_tiles_as_there_is_room_for(float pivot)
    {
        var image = Picture(canvas.Transform, new(0, 0, 100, 64), Color.Red);
        (image.Kind, image.Sprite) = (ImageKind.Tiled, new(new Texture(40, 40, new byte[40 * 40 * 4])));
        // A pivot of 1 << 25 is 2^31 units away from the rectangle, where neighbouring floats are
        // at least 128 apart and adding a tile of 40 changes nothing. The next line shifts the
        // position by the same amount, so the picture stays where it was.
        image.Rect.Pivot = new(0, pivot);
        image.Rect.AnchoredPosition = new(0, pivot * 64);
        world.Step();
        // 100 / 40 needs 3 columns and 64 / 40 needs 2 rows, cut tiles included, with four
        // vertices for each tile.
        Assert.Equal(3 * 2 * 4, world.System<Renderer>().Painter.Vertices.Length);
    }

    [Fact]
    public void A_round_picture_has_no_corners()
    {
        Picture(canvas.Transform, new(0, 0, 100, 100), Color.Red).Kind = ImageKind.Round;
        world.Step();
        // The check takes in all vertices, so a shape with a vertex in its middle would fail as
        // well.
        Assert.All(world.System<Renderer>().Painter.Vertices.ToArray(), vertex => Assert.Equal(50, (vertex.Position - new Vector3(50, 50, 0)).Length, 0.01f));
    }

    [Fact]
    public void A_canvas_in_the_world_is_seen_and_touched_through_a_camera()
    {
        var camera = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        var sign = Canvas.Create("sign", mode: CanvasMode.World);
        sign.Transform.Position = new(3, 0, 0);
        // At this scale the 200 x 100 sign is 2 x 1 world units large and reaches from x = 2 to 4
        // and y = -0.5 to 0.5. The first tap is just inside its corner, the second just past its
        // right edge.
        sign.Transform.LocalScale = new(0.01f, 0.01f, 0.01f);
        sign.Rect.Size = new(200, 100);
        var button = sign.Owner.Add<Button>();
        sign.Owner.Add<Image>().Color = Color.Green;
        var clicks = 0;
        button.Clicked += () => clicks++;
        Assert.Contains("#00FF00FF", Colors());
        world.Tap((Vector2)camera.ToScreen(new(3.9f, 0.4f, 0)));
        Assert.Equal(1, clicks);
        world.Tap((Vector2)camera.ToScreen(new(4.1f, 0, 0)));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_still_screen_draws_without_allocating()
    {
        var grid = new SceneObject("grid", canvas.Transform);
        grid.Rect.Size = new(1600, 1000);
        grid.Add<GridLayout>();
        for (var i = 0; i < 60; i++)
        {
            var panel = Picture(grid.Transform, new(0, 0, 1, 1), Color.Gray);
            panel.Owner.Add<Button>();
            panel.Owner.Add<Mask>();
            new SceneObject("text", panel.Transform).Add<Label>().Text = "十个字符在这一块里面";
        }
        // Puts the pointer on the middle of the grid before anything is measured, so the step
        // below runs with a resting pointer over the panels.
        world.MoveTo(new(960, 540));
        var rounds = world.System<Layout>().Rounds;
        Assert.Equal(0, Allocation.Of(() => world.Step()));
        // An unchanged count shows that the step did no layout work, besides allocating nothing.
        Assert.Equal(rounds, world.System<Layout>().Rounds);
    }
}

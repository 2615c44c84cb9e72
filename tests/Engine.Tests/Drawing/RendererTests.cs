/*
 * Checks what the Renderer makes of a scene: which things are drawn, in what order and in which
 * colours. Most tests fill the world, step it once and read the calls, passes or vertices that its
 * painter holds afterwards. Picture gives each sprite a texture named like its object, so Drawn
 * can tell the order of the calls as a line of names. The second class tests the Painter alone, in
 * a pass that its constructor opens.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class RendererTests : IDisposable
{
    private readonly World world = new();
    /// <summary>
    /// The world has to come first, because a scene object enters the world that exists when it is
    /// made. Field initialisers run from top to bottom.
    /// </summary>
    private readonly Camera camera = new SceneObject("camera").Add<Camera>();

    /// <summary>
    /// Without a background the camera adds no vertices of its own, so the first vertex belongs to
    /// the first thing drawn.
    /// </summary>
    public RendererTests() => camera.Background = default;

    public void Dispose() => world.Dispose();

    private static SpriteRenderer Picture(string name, float z = 5, int order = 0, string layer = "")
    {
        var renderer = new SceneObject(name) { Layer = layer }.Add<SpriteRenderer>();
        renderer.Sprite = new(new Texture(1, 1, new byte[4]) { Name = name });
        renderer.Transform.Position = new(0, 0, z);
        renderer.Order = order;
        return renderer;
    }

    private string Drawn()
    {
        world.Step();
        return string.Join(' ', world.System<Renderer>().Painter.Calls.ToArray().Select(call => call.State.Texture.Name));
    }

    /// <summary>
    /// The queue of the material outranks the order, the order outranks the distance, and of the
    /// rest the farthest comes first: "lit" has order 0 and still follows "top" with order 1.
    /// </summary>
    [Fact]
    public void Far_things_come_first_unless_an_order_says_otherwise()
    {
        Picture("near", 2);
        Picture("far", 9);
        Picture("top", 9, order: 1);
        Picture("ground", 1, order: -1);
        Picture("lit", 9).Material.Queue = 3002;
        var card = Picture("card", 4);
        // The label is farther by a hair and would come before its card if depths were compared
        // exactly. Such a small difference counts as none, and the one made first is drawn first.
        var label = Picture("label", 4.00001f);
        Assert.Equal("ground far card label near top lit", Drawn());
        // One thing is switched off and one destroyed after they have been drawn, so the renderer
        // must not go on with what it knew in the frame before.
        card.Owner.Active = false;
        label.Owner.Destroy();
        Assert.Equal("ground far near top lit", Drawn());
        card.Owner.Active = true;
        Assert.Equal("ground far card near top lit", Drawn());
    }

    [Fact]
    public void Cameras_see_their_layers_and_draw_in_order()
    {
        Picture("field");
        Picture("card", layer: "Cards");
        camera.HiddenLayers = ["Cards"];
        var cards = new SceneObject("cards").Add<Camera>();
        cards.Layers = ["Cards"];
        // An overlay camera draws nothing by itself, only as part of another camera's stack, as
        // the next two checks show.
        cards.IsOverlay = true;
        Assert.Equal("field", Drawn());
        camera.Stack.Add(cards);
        Assert.Equal("field card", Drawn());

        var mirror = new SceneObject("mirror").Add<Camera>();
        mirror.Target = new Texture(64, 32, null);
        mirror.Order = 5;
        mirror.Background = default;
        Assert.Equal("field card field card", Drawn());
        // The picture into a texture is made before the screen, although its camera has the higher
        // order, so that the screen can show it in the same frame. The stacked camera adds no
        // pass: three cameras make two.
        Assert.Equal([mirror.Target, null], world.System<Renderer>().Painter.Passes.ToArray().Select(pass => pass.Target));
    }

    private sealed class Canvas(int order, string name) : IOverlay
    {
        public int Order => order;
        public void Draw(Painter painter) => painter.Picture(new Texture(1, 1, new byte[4]) { Name = name }, new(0, 0, 10, 10), new(0, 0, 1, 1), Color.White);
    }

    private sealed class Note : Component
    {
        protected internal override void OnDrawImmediate(ImmediateGui gui) => gui.Label(new(10, 20, 100, 50), "字", new() { Size = 48 });
    }

    private sealed class Broken : Drawable
    {
        protected internal override void Draw(Painter painter, Camera camera)
        {
            // The opacity is changed before the failure to show that what a broken drawable leaves
            // behind does not reach those drawn after it.
            painter.Opacity = 0;
            throw new InvalidOperationException("broken");
        }
    }

    [Fact]
    public void Canvases_lie_over_cameras_and_notes_over_all_whoever_fails()
    {
        Picture("field", 3);
        new SceneObject("broken").Add<Broken>();
        var renderer = world.System<Renderer>();
        renderer.Add(new Canvas(2000, "dialog"));
        renderer.Add(new Canvas(1000, "window"));
        // Canvases are sorted by their order, not by when they were added. Two of the same order
        // keep the sequence in which they came.
        renderer.Add(new Canvas(1000, "window above"));
        new SceneObject("note").Add<Note>();
        Assert.Equal("field window window above dialog letters", Drawn());
        // The label begins 20 below the top of a screen 1080 high, and y goes up here, so its
        // upper edge is at 1060. The tolerance lets the corner of the letter lie anywhere from
        // 1032 to 1060.
        Assert.Equal(1060 - 14, renderer.Painter.Vertices[^4].Position.y, 14f);
        // Had the opacity of 0 survived the failure, the canvases and the note would have an alpha
        // of 0.
        Assert.All(renderer.Painter.Vertices.ToArray(), vertex => Assert.Equal(255u, vertex.Color >> 24));
    }

    [Fact]
    public void Light_mist_and_materials_change_colours()
    {
        var picture = Picture("tree", 50);
        picture.Color = new(1, 0.5f, 1);
        new SceneObject("Directional Light").Add<Light>().Color = new(0.5f, 0.5f, 1);
        var mist = new SceneObject("mist").Add<Mist>();
        (mist.Color, mist.From, mist.To) = (Color.Red, 0, 50);
        world.Step();
        var painter = world.System<Renderer>().Painter;
        // Picture and light are multiplied channel by channel: 1 * 0.5, 0.5 * 0.5 and 1 * 1.
        Assert.Equal(new Color(0.5f, 0.25f, 1).Packed, painter.Vertices[0].Color);
        // At a distance of 50 the mist is complete, so the last call lays the shape of the picture
        // over it in the pure colour of the mist.
        Assert.Equal((Effect.Silhouette, Color.Red.Packed), (painter.Calls[^1].State.Effect, painter.Vertices[^1].Color));

        mist.Enabled = false;
        picture.Material.BaseColor = new(3, 3, 1, 2); // struck: what goes beyond 1 is light on top
        world.Step();
        // The lit colour (0.5, 0.25, 1) times (3, 3, 1) is (1.5, 0.75, 1). The first call draws it
        // cut off at 1, and the second adds the 0.5 of red that is left over.
        Assert.Equal((new Color(1, 0.75f, 1).Packed, Blend.Alpha), (painter.Vertices[^5].Color, painter.Calls[^2].State.Blend));
        Assert.Equal((new Color(0.5f, 0, 0).Packed, Blend.Add), (painter.Vertices[^1].Color, painter.Calls[^1].State.Blend));
    }

    /// <summary>
    /// Nothing is stepped and the object is in no scene, so the bounds must come from the sprite
    /// and the transform alone. A unit is 100 pixels: 350 pixels are 3.5 units, and the scale of 2
    /// makes them 7. The pivot halves that to the left and keeps the bottom at 0.
    /// </summary>
    [Fact]
    public void A_template_knows_the_size_of_its_picture()
    {
        var card = SceneObject.Detached("card");
        card.Transform.LocalScale = new(2, 1, 1);
        var renderer = card.Add<SpriteRenderer>();
        renderer.Sprite = new(new Texture(350, 100, null)) { Pivot = new(0.5f, 0) };
        Assert.Equal(new(-3.5f, 0, 0), renderer.Bounds.Min);
        Assert.Equal(new(7, 1, 0), renderer.Bounds.Size);
    }

    [Fact]
    public void A_window_cuts_a_picture_that_is_too_tall_around_its_focus()
    {
        var portrait = Picture("portrait");
        portrait.Sprite = new(new Texture(100, 200, new byte[100 * 200 * 4]));
        (portrait.Window, portrait.Focus) = (new(2, 2), new(0.5f, 1));
        world.Step();
        // The four inner corners come first; the edge around them is soft.
        var inner = world.System<Renderer>().Painter.Vertices[..4].ToArray();
        Assert.Equal(0, inner.Min(corner => corner.Uv.y), 0.01f);
        Assert.Equal(0.5f, inner.Max(corner => corner.Uv.y), 0.01f);
        Assert.Equal(2, inner.Max(corner => corner.Position.x) - inner.Min(corner => corner.Position.x), 0.02f);
    }

    [Fact]
    public void A_shadow_stays_on_the_ground_while_its_figure_leaps_and_turns()
    {
        var figure = new SceneObject("figure").Transform;
        (figure.Position, figure.Rotation) = (new(1, 2, 5), Quaternion.FromEuler(new(0, 90, 30)));
        var shadow = new SceneObject("shadow", figure).Add<GroundPicture>();
        (shadow.Size, shadow.Ground) = (new(2, 1), 0);
        world.Step();
        var corners = world.System<Renderer>().Painter.Vertices[..4].ToArray();
        Assert.All(corners, corner => Assert.Equal(0, corner.Position.y, 0.001f));
        // The shadow takes only its place from the figure: it is centred on x 1 and still 2 wide,
        // from 0 to 2, though a yaw of 90 degrees would turn that side away. The values are
        // rounded because tuples are compared without tolerance.
        Assert.Equal((0, 2), (MathF.Round(corners.Min(corner => corner.Position.x), 3), MathF.Round(corners.Max(corner => corner.Position.x), 3)));
    }

    [Fact]
    public void Floors_vanish_in_the_mist_far_away()
    {
        var floor = new SceneObject("floor").Add<GroundPicture>();
        (floor.Size, floor.Transform.Position) = (new(10, 100), new(0, -1, 50));
        var mist = new SceneObject("mist").Add<Mist>();
        (mist.From, mist.To) = (20, 80);
        world.Step();
        // The first four vertices are the floor itself, and those after them the veil of mist on
        // it.
        var veil = world.System<Renderer>().Painter.Vertices[4..].ToArray();
        // Both sides are reduced to three cases: 0 for clear up to z 20, 255 for hidden from z 80
        // on, and 1 for anything between. A vertex at z 50 must therefore be partly veiled, by
        // whatever amount.
        Assert.All(veil, vertex => Assert.Equal(vertex.Position.z <= 20 ? 0 : vertex.Position.z >= 80 ? 255 : 1, (vertex.Color >> 24) switch { 0 => 0, 255 => 255, _ => 1 }));
    }

    [Fact]
    public void Texts_stand_around_their_place()
    {
        var label = new SceneObject("label").Add<TextRenderer>();
        label.Transform.Position = new(3, 2, 5);
        (label.Text, label.Style) = ("字", new() { Size = 100, Across = Align.End, Down = Align.Middle });
        world.Step();
        var points = world.System<Renderer>().Painter.Vertices.ToArray().Select(vertex => vertex.Position).ToArray();
        // A size of 100 is about one unit, and the end of the line is at x 3, so the letter lies
        // between 2 and 3. The ranges leave room for the blank margin around its strokes.
        Assert.InRange(points.Max(p => p.x), 2.8f, 3);
        Assert.InRange(points.Min(p => p.x), 2, 2.2f);
        Assert.All(points, p => Assert.Equal(5, p.z, 0.001f));
        Assert.Equal(2, (points.Max(p => p.y) + points.Min(p => p.y)) / 2, 0.1f);
    }
}

public sealed class PainterTests
{
    private readonly Painter painter = new();
    private readonly Texture texture = new(100, 100, new byte[100 * 100 * 4]);

    public PainterTests()
    {
        // Vertices need an open pass, and its 200 by 100 pixels are what the clips below are
        // measured in.
        painter.Begin();
        painter.BeginPass(null, 200, 100, Color.Black);
    }

    [Theory]
    [InlineData(50, 50, new[] { -4f, 16, 44, 54 }, new[] { 52f, 42, 20, 0 })]
    [InlineData(7, 50, new[] { -4f, 6, 6, 11 }, new[] { 52f, 47, 10, 0 })] // half the room its borders need: all shrink alike
    public void Nine_slices_keep_their_corners(float width, float height, float[] columns, float[] rows)
    {
        var sprite = new Sprite(texture, new(10, 10, 50, 50)) { Border = new(20, 10, 10, 20), Outset = new(4, 2, 4, 0) };
        painter.NineSlice(sprite, new(0, 0, width, height), Color.White);

        // Nine fields of two triangles are 54 indices. They share a grid of 16 vertices, stored
        // row by row from the top, so a row begins at every fourth.
        Assert.Equal(54, painter.Indices.Length);
        for (var i = 0; i < 4; i++)
        {
            Assert.Equal(columns[i], painter.Vertices[i].Position.x, 0.001f);
            Assert.Equal(rows[i], painter.Vertices[i * 4].Position.y, 0.001f);
        }
        // The corners keep their part of the texture however small they are drawn: 10, 10 + 20, 60
        // - 10 and 60 of 100 pixels.
        Assert.Equal([0.1f, 0.3f, 0.5f, 0.6f], painter.Vertices[..4].ToArray().Select(v => v.Uv.x));
        Assert.Equal([0.1f, 0.2f, 0.4f, 0.6f], new[] { 0, 4, 8, 12 }.Select(i => painter.Vertices[i].Uv.y));
    }

    [Fact]
    public void Clips_nest_in_pixels_whatever_the_coordinates()
    {
        painter.SetCamera(Matrix4x4.CreateOrthographicOffCenter(0, 400, 0, 200, -1, 1));
        painter.Matrix = Matrix4x4.CreateTranslation(100, 0, 0);
        painter.ClipTo(new(0, 0, 100, 100));
        // Moved by 100 and halved, x 0 to 100 becomes pixels 50 to 100. Regions count from the
        // top, so y 0 to 100 becomes the lower half, from 50 on.
        Assert.Equal(new Texture.Region(50, 50, 50, 50), painter.Clip);
        painter.ClipTo(new(-1000, 50, 1050, 1000));
        // The new clip alone would reach from far left to pixel 75 and from pixel 75 upwards. Only
        // what it shares with the first one is left.
        Assert.Equal(new Texture.Region(50, 50, 25, 25), painter.Clip);
        painter.ClipTo(new(500, 500, 10, 10));
        // Clips that do not meet leave an empty region, not null.
        Assert.Equal(0, painter.Clip!.Value.Width * painter.Clip.Value.Height);
    }

    [Fact]
    public void Pictures_that_are_none_say_so() =>
        Assert.Throws<InvalidDataException>(() => Texture.Decode([1, 2, 3]));
}

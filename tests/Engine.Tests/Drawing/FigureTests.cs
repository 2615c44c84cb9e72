/*
 * Checks the drawing of posed figures by the vertices they leave in a painter; no picture is
 * compared. Some tests pose a FigureDrawing straight from the book and draw it through the Draw
 * helper into a painter of their own. Others put a Figure component into a World, step it and read
 * the vertices of the world's Renderer, so that camera and background take part. The book is read
 * once and shared, while xUnit makes a new instance, and with it a new world and painter, for each
 * case. One test needs neither and checks how polygons are cut into triangles.
 */
using System.Runtime.CompilerServices;

namespace Engine.Tests;

public sealed class FigureTests : IDisposable
{
    /// <summary>
    /// Being static, the book outlives the single test, so no test may change it.
    /// </summary>
    private static readonly FigureBook book = new()
    {
        Skeleton = File("skeleton"), Parts = File("parts"), Characters = File("characters"), Clips = File("clips"), Creatures = File("creatures"),
    };

    private readonly World world = new();
    private readonly Painter painter = new();

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The compiler fills in the path of this source file. The first ".." takes off the file name
    /// and the other three climb from Drawing to the root of the repository, so moving this file to
    /// another depth breaks the path.
    /// </summary>
    private static TextAsset File(string name, [CallerFilePath] string here = "") =>
        new(System.IO.File.ReadAllBytes(Path.Combine(here, $"../../../../content/Assets/BuildSource/Figures/{name}.json")));

    private void Draw(FigureDrawing figure, float pixels = 1)
    {
        // Begin starts the vertices afresh. Without that, Top below would keep the highest point
        // of earlier poses.
        painter.Begin();
        painter.BeginPass(null, 1920, 1080, Color.Black);
        painter.Matrix = System.Numerics.Matrix4x4.CreateScale(pixels);
        figure.Draw(painter);
    }

    /// <summary>The space that a pose takes, as the drawings' own preview shows it: left, top, right, bottom from the feet, y down.</summary>
    [Theory]
    [InlineData("shi_pan", "run", 0.47f, -15.9f, -84.8f, 49.9f, 1.4f)]
    [InlineData("mo_zhezhi", "slash", 0.25f, -27.5f, -82.8f, 80.4f, 1.4f)]
    [InlineData("qi_ye", "shoot", 0.5f, -24.3f, -85.7f, 38.3f, 0.4f)]
    [InlineData("lu_xiaoman", "shootNear", 0.4f, -30.0f, -86.6f, 28.6f, 0.4f)]
    [InlineData("wen_sheng", "cast", 0.9f, -18.3f, -98.3f, 26.5f, -3.7f)]
    [InlineData("tie_kui", "death", 0.6f, -22.8f, -64.6f, 42.9f, 15.8f)]
    [InlineData("heifan", "idle", 1.3f, -36.5f, -100.1f, 39.2f, 0.4f)]
    [InlineData("lang", "attack", 0.2f, -40.9f, -70.0f, 65.8f, -3.9f)]
    [InlineData("mu_yuan", "death", 0.1f, -54.1f, -69.6f, 26.4f, -12.2f)]
    public void Everybody_moves_as_drawn(string id, string clip, float time, float left, float top, float right, float bottom)
    {
        var figure = new FigureDrawing(book, id);
        figure.Pose([new(figure.Clip(clip)!, time, 1)], time);
        // One pixel a unit; half of one is the soft edge of lines.
        Draw(figure, 1 / figure.Scale);
        // The painter's y goes up and the expected numbers go down, so top is the negated largest
        // y: -84.8 means that the highest vertex lies 84.8 above the feet. The tolerance is the
        // half unit of soft edge and a little for the rounding of the expected values.
        var points = painter.Vertices.ToArray().Select(vertex => vertex.Position).ToArray();
        Assert.Equal(left, points.Min(p => p.x), 0.6f);
        Assert.Equal(top, -points.Max(p => p.y), 0.6f);
        Assert.Equal(right, points.Max(p => p.x), 0.6f);
        Assert.Equal(bottom, -points.Min(p => p.y), 0.6f);
    }

    /// <summary>
    /// Walks through the whole book, so a new character is tested without a new line here, and one
    /// that lacks any of these six clips shows up.
    /// </summary>
    [Fact]
    public void Everybody_can_do_everything()
    {
        foreach (var id in book.Names)
        {
            var figure = new FigureDrawing(book, id) { RimWidth = 1 };
            foreach (var name in (string[])["idle", "run", "attack", "hit", "stun", "death"])
            {
                figure.Pose([new(figure.Clip(name)!, 0.3f, 1)], 0.3f);
                Draw(figure);
                // The bound is wide on purpose: it catches joints that fly apart, not small
                // shifts. A NaN fails too, because .NET sorts it below zero.
                Assert.All(painter.Vertices.ToArray(), vertex => Assert.InRange(vertex.Position.Length, 0, 250));
            }
        }
        Assert.Throws<KeyNotFoundException>(() => new FigureDrawing(book, "nobody"));
    }

    /// <summary>
    /// Compares heights: upright in the run, low at the end of the death, and in between when both
    /// are mixed.
    /// </summary>
    [Fact]
    public void Clips_flow_into_each_other_and_tell_their_moments()
    {
        var figure = new FigureDrawing(book, "mo_zhezhi");
        var moments = new List<string>();
        // The listener is on before the first pose, so a moment told twice or in the wrong order
        // would fail the exact comparison at the end.
        figure.Happened += moment => moments.Add(moment.Name);
        float Top()
        {
            Draw(figure);
            return painter.Vertices.ToArray().Max(vertex => vertex.Position.y);
        }
        figure.Pose([new(figure.Clip("run")!, 0.1f, 1)], 0);
        var running = Top();
        figure.Pose([new(figure.Clip("death")!, 0.7f, 1)], 0);
        var lying = Top();
        // With weights of 0.9 and 0.1 the highest point must leave both pure poses: at least 0.5
        // below the running one and still 5 above the lying one.
        figure.Pose([new(figure.Clip("run")!, 0.1f, 0.9f), new(figure.Clip("death")!, 0.7f, 0.1f)], 0);
        Assert.InRange(Top(), lying + 5, running - 0.5f);

        figure.Play("run");
        figure.Advance(0.2f);
        figure.Play("death");
        // After 1.5 seconds hardly anything of the run may be left in the pose, so the height is
        // that of the death clip alone, give or take 4.
        figure.Advance(1.5f);
        Assert.InRange(Top(), lying - 4, lying + 4);
        Assert.Equal(["step", "fall"], moments);
        // An unknown clip gives null, whereas an unknown character throws in the constructor.
        Assert.Null(figure.Play("fly"));
    }

    [Fact]
    public void It_looks_the_way_it_goes_and_keeps_its_lines_when_struck()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Transform.Position = new(0, 1, -10);
        var figure = new SceneObject("qi_ye").Add<Figure>();
        (figure.Book, figure.Character) = (book, "qi_ye");
        float Reach()
        {
            // A step of no length draws without letting time pass, so the pose stays the same and
            // two directions can be compared to a thousandth.
            world.Step(0);
            // The first four vertices are the background, which would hide the figure's own
            // extent.
            var xs = world.System<Renderer>().Painter.Vertices[4..].ToArray().Select(vertex => vertex.Position.x).ToArray();
            // The sum tells to which side the figure leans: from -0.3 to 0.7 it is 0.4, mirrored
            // it is -0.4, and an even figure gives 0.
            return xs.Max() + xs.Min();
        }
        figure.Transform.Euler = new(0, 90, 0);
        var right = Reach();
        Assert.True(right > 0.1f); // his bow is in front of him
        figure.Transform.Euler = new(0, 270, 0);
        Assert.Equal(-right, Reach(), 0.001f);
        // A yaw of 0 points to neither side. The reach is expected to equal that of 270 degrees,
        // set just before.
        figure.Transform.Euler = new(0, 0, 0);
        Assert.Equal(-right, Reach(), 0.001f);

        var usual = Reds();
        figure.Material.BaseColor = new(2, 2, 2, 2);
        var struck = Reds();
        // The colours must grow brighter on average while some vertices stay dark, which shows
        // that the lines are not washed out with the rest.
        Assert.True(struck.Average() > 1.2 * usual.Average());
        Assert.Contains(struck, red => red < 100);

        int[] Reds()
        {
            world.Step(0);
            // Alpha is the highest byte of the packed colour and red the lowest. Only opaque
            // vertices count, so soft edges do not blur the comparison.
            return [.. world.System<Renderer>().Painter.Vertices[4..].ToArray().Where(vertex => vertex.Color >> 24 == 255).Select(vertex => (int)(vertex.Color & 255))];
        }
    }

    /// <summary>
    /// The last case stands behind the camera, which is at z -10 and looks towards larger z.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(11, 0, true)] // The camera sees 10 units to each side, and he reaches in.
    [InlineData(14, 0, false)]
    [InlineData(0, -12, false)]
    public void Only_who_is_in_view_is_drawn(float x, float z, bool isDrawn)
    {
        new SceneObject("camera").Add<Camera>().Transform.Position = new(0, 1, -10);
        var figure = new SceneObject("qi_ye").Add<Figure>();
        (figure.Book, figure.Character) = (book, "qi_ye");
        figure.Transform.Position = new(x, 0, z);
        world.Step(0);
        // An empty view still has the few vertices of the background, so the test asks for more
        // than 100 instead of more than none.
        Assert.Equal(isDrawn, world.System<Renderer>().Painter.Vertices.Length > 100);
    }

    [Fact]
    public void Warm_figures_allocate_nothing()
    {
        var figure = new FigureDrawing(book, "ji_hanyan") { RimWidth = 1 };
        void Live(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                figure.Advance(1 / 60f);
                Draw(figure);
            }
        }
        // The first 400 frames, more than six seconds of figure time, let buffers grow and code be
        // compiled, and only the next 100 are measured. The counter belongs to this thread, so
        // tests that run beside it do not disturb it.
        Live(400);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Live(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// The dent is a square of 16 less a triangle of 4 * 3 / 2 = 6, which leaves 10. The slit runs
    /// from the edge of an 8 by 8 square to its middle and back and takes no area away.
    /// </summary>
    [Theory]
    [InlineData(new float[] { 0, 0, 4, 0, 4, 4, 2, 1, 0, 4 }, 10)] // a dent
    [InlineData(new float[] { 0, 4, 2, 1, 4, 4, 4, 0, 0, 0 }, 10)] // the other way round
    [InlineData(new float[] { 0, 0, 4, 0, 4, 4, 4, 0, 8, 0, 8, 8, 0, 8 }, 64)] // a slit of no width
    public void Polygons_are_covered_once(float[] numbers, float area)
    {
        var points = numbers.Chunk(2).Select(pair => new Vector2(pair[0], pair[1])).ToArray();
        var triangles = Triangulation.Cut(points);
        // Every three indices are a triangle, and half the length of the cross product is its
        // area: (0,0), (4,0), (4,4) gives 16 / 2 = 8. Overlaps make the sum too large and gaps too
        // small, and the absolute value lets triangles turn either way.
        var covered = triangles.Chunk(3).Sum(t =>
            MathF.Abs(Vector3.Cross(points[t[1]] - points[t[0]], points[t[2]] - points[t[0]]).z) / 2);
        Assert.Equal(area, covered, 0.001f);
        Assert.Equal(0, Triangulation.Error(points, triangles));
    }

    [Fact]
    public void Somebody_turns_and_raises_his_face_to_what_he_looks_at()
    {
        var camera = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Transform.Position = new(0, 1, -5);
        var thing = new SceneObject("hero");
        thing.Transform.Euler = new(0, 90, 0);
        // The character is set before the book here and after it in the tests above, so both
        // orders have to work.
        var figure = thing.Add<Figure>();
        (figure.Character, figure.Book) = ("mo_zhezhi", book);
        var animator = thing.Add<Animator>();
        animator.Controller = new() { States = [new() { Name = "stand", Clip = new() { Name = "idle", Loops = true } }] };
        float Right()
        {
            world.Step();
            // What is larger is the background.
            return world.System<Renderer>().Painter.Vertices.ToArray().Select(vertex => vertex.Position.x).Where(x => MathF.Abs(x) < 5).Max();
        }
        var ahead = Right();
        // He faces right, and the target lies to the left and above, so turning to it must move
        // his right edge.
        animator.LookAt(new(-3, 4, 0), 1);
        Assert.NotEqual(ahead, Right(), 0.05f);
        // Right has stepped the world by now, so the nod is read after a frame that knew the
        // target.
        Assert.Equal(25, figure.Drawing!.Nod);
        // A weight of 0 lets go of the target, and the figure must come back to where it was.
        animator.LookAt(default, 0);
        Assert.Equal(ahead, Right(), 0.05f);
    }
}

/*
 * Builds a battle scene once, runs it for 300 steps, and then times single steps of the same
 * world. The vertices drawn by the last of those steps are kept, and copying them is the baseline.
 * Fonts, figures and pictures are read from the content folder of the source tree, so that tree
 * must be there when this runs.
 */
using System.Runtime.CompilerServices;

/// <summary>
/// A whole frame of a battle up to the graphics call: 12 moving figures with borders and shadows, 60 panels, 600
/// characters of which a third have outlines, 200 particles. At most 2 ms, and nothing allocated. Copying what it draws is
/// the least that any way of drawing it takes.
/// </summary>
[MemoryDiagnoser]
public class FrameBenchmarks
{
    private readonly World world = new();
    private readonly Vertex[] drawn, copy;

    public FrameBenchmarks()
    {
        // The default font and figure book are set before any object is created, and the names of
        // the figures below come from that book.
        Font.Default = new(UnmanagedMemory.Of(File("Fonts/text.ttf")));
        FigureBook.Default = new()
        {
            Skeleton = new(File("Figures/skeleton.json")), Parts = new(File("Figures/parts.json")), Clips = new(File("Figures/clips.json")),
            Characters = new(File("Figures/characters.json")), Creatures = new(File("Figures/creatures.json")),
        };
        var camera = new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        (camera.Transform.Position, camera.FieldOfView) = (new(1, 12.8f, -20.4f), 31.5f);
        camera.Transform.LookAt(new(1, 0, -0.95f));

        string[] clips = ["run", "idle", "attack", "cast"];
        var shadow = new Sprite(new Texture(64, 64, new byte[64 * 64 * 4]));
        foreach (var (i, name) in FigureBook.Default.Names.Take(12).Index())
        {
            var figure = new SceneObject(name).Add<Figure>();
            (figure.Character, figure.RimWidth, figure.RimColor) = (name, 0.03f, Color.White);
            // Four figures to a row by integer division: i = 5 gives x = 1 * 4 - 6 = -2 and z = 1
            // * 2 - 2 = 0.
            figure.Transform.Position = new(i % 4 * 4 - 6, 0, i / 4 * 2 - 2);
            figure.Transform.Euler = new(0, i % 2 * 180 + 90, 0);
            // Twelve figures play each of the four clips three times, and a clip that ends is
            // followed by idle.
            figure.Drawing!.Play(clips[i % 4])!.Ended = () => figure.Drawing.Play("idle");
            new SceneObject("shadow", figure.Transform).Add<GroundPicture>().Sprite = shadow;
        }

        // 200 sparks a second that live for one second keep about 200 alive.
        var sparks = new SceneObject("sparks").Add<ParticleSystem>();
        (sparks.Sprite, sparks.Loops, sparks.Rate, sparks.Life, sparks.Blend) = (shadow, true, 200, 1, Blend.Add);

        var canvas = Engine.Canvas.Create("canvas");
        var panel = new Sprite(Texture.Decode(File("UIResource/Skin/panel_ink.png"))) { Border = new(64, 64, 64, 64), Outset = new(16, 16, 16, 16) };
        for (var i = 0; i < 60; i++)
        {
            // Ten panels to a row: i = 23 is placed at x = 3 * 180 - 810 = -270 and y = 2 * 150 -
            // 375 = -75.
            var image = new SceneObject("panel", canvas.Transform).Add<Image>();
            image.Sprite = panel;
            (image.Rect.Size, image.Rect.AnchoredPosition) = (new(150, 80), new(i % 10 * 180 - 810, i / 10 * 150 - 375));
            // Adding 10 keeps the number at two digits, so each label shows ten characters without
            // its color tags, 600 in all.
            var label = new SceneObject("text", image.Transform).Add<Label>();
            (label.Text, label.Style) = ($"第{i + 10}个<color=red>侠客</color>等待出战", new() { Size = 20, OutlineWidth = i % 3 == 0 ? 0.16f : 0 });
            label.Rect.Stretch();
        }

        for (var i = 0; i < 300; i++)
            world.Step();
        drawn = world.System<Renderer>().Painter.Vertices.ToArray();
        copy = new Vertex[drawn.Length];
    }

    [Benchmark(Baseline = true)]
    public void CopyVertices() => drawn.CopyTo(copy, 0);

    [Benchmark]
    public void Frame() => world.Step();

    /// <summary>
    /// The compiler fills in the path of this source file. The first ".." takes off the file name,
    /// the other two leave the folders Engine and bench.
    /// </summary>
    private static byte[] File(string name, [CallerFilePath] string here = "") =>
        System.IO.File.ReadAllBytes(Path.Combine(here, "../../../content/Assets/BuildSource", name));
}

/*
 * Checks the sheets that stand for many assets: effects.yaml for particle templates, aliases.yaml
 * for further names of a picture and timelines.yaml for the skills of figures. Valid sheets are
 * opened in a world and their assets fetched by keys that have no file of their own. Faulty ones
 * go through content.Problems(), whose text must name file, line, column and, for a misspelling,
 * the likely word. Paths written with ~ are found under Assets/BuildSource.
 */
using System.Runtime.CompilerServices;

namespace Engine.Tests.Content;

/// <summary>Files that describe many assets.</summary>
public sealed class SheetTests : IDisposable
{
    private readonly World world = new();
    private readonly ContentFolder content = new();

    public void Dispose()
    {
        world.Dispose();
        content.Dispose();
    }

    [Fact]
    public void An_effect_is_a_template_with_a_particle_system_for_each_layer()
    {
        content.Write("~/UIResource/Fx/spark.png", Png()).Write("~/fx/effects.yaml", """
            hit:
            - "spark 0.1-0.5 x5 out 0.8 size 0.3>0.1 at 0.5,1 #FFD9A0 add fade"
            - "spark 0-0.6 x3 every 0.1 size 0.2 flat"
            rise: "spark loop 1.2 x3 move 0,1.2 size 0.28"
            """);
        content.Write("~/icons/aliases.yaml", "a/star.png: ~/UIResource/Fx/spark.png");
        content.Open(world);
        Assert.NotNull(world.Assets.Get<Sprite>("Assets/BuildSource/icons/a/star.png"));
        var burst = world.Assets.Get<SceneObject>("Assets/BuildSource/fx/hit.prefab")!.AllBelow<ParticleSystem>(includeInactive: true);
        // The layer spans 0.1 to 0.5, so a particle lives 0.4, and going out 0.8 in that time
        // makes a speed of 2. The first number of "at" is the local z.
        Assert.Equal((Blend.Add, new FloatRange(0.4f, 0.4f), new FloatRange(2, 2), 0.5f), (burst[0].Blend, burst[0].Life, burst[0].Speed, burst[0].Transform.LocalPosition.z));
        Assert.Equal([(0.1f, 5)], burst[0].Bursts.Select(one => (one.Time, one.Count)));
        // "x3 every 0.1" becomes three bursts of one, at 0, 0.1 and 0.2. The last has to be gone
        // at 0.6, which leaves each particle 0.6 - 0.2 = 0.4 to live.
        Assert.Equal([(0, 1), (0.1f, 1), (0.2f, 1)], burst[1].Bursts.Select(one => (one.Time, one.Count)));
        Assert.Equal((true, new FloatRange(0.4f, 0.4f)), (burst[1].IsFlat, burst[1].Life));
        var rise = world.Assets.Get<SceneObject>("Assets/BuildSource/fx/rise.prefab")!.GetBelow<ParticleSystem>(includeInactive: true)!;
        // Moving 1.2 within a loop of 1.2 is a speed of 1.
        Assert.Equal((true, 1.2f, new FloatRange(1, 1)), (rise.Loops, rise.Duration, rise.Speed));
    }

    [Fact]
    public void What_a_sheet_says_wrongly_is_told_with_its_place()
    {
        content.Write("~/UIResource/Fx/spark.png", Png()).Write("~/fx/hit.prefab", "").Write("~/fx/effects.yaml", """
            hit: "spark 0-1"
            cut: "spark 0-1 siz 3"
            """).Write("~/icons/aliases.yaml", """
            glow.png: ~/UIResource/Fx/spark.png
            star.png: ~/UIResource/Fx/sparc.png
            """);
        // A place is where the key or the value begins, not the wrong word: "cut: " is five
        // characters long, so its value starts at column 6. The valid alias glow.png adds no line.
        Assert.Equal("""
            effects.yaml(1,1) Assets/BuildSource/fx/hit.prefab is also a file
            effects.yaml(2,6) siz is no word for a layer; did you mean size?
            aliases.yaml(2,11) there is no Assets/BuildSource/UIResource/Fx/sparc.png; did you mean Assets/BuildSource/UIResource/Fx/spark.png?
            """, content.Problems());
    }

    [Theory]
    [InlineData("\"like\": \"gu_xin\"", "Nobody called gu_xin is drawn")]
    [InlineData("\"like\": \"gu_xing\"", "gu_xing is like himself")]
    [InlineData("\"robe\": {}, \"head\": {\"borws\": \"m\"}", "The JSON property 'borws' could not be mapped")]
    public void Whoever_can_t_be_drawn_is_told_by_his_skills(string look, string problem)
    {
        // The other figure files are copied from the real content, so that characters.json is the
        // one thing that differs between the cases.
        foreach (var name in (string[])["skeleton", "parts", "clips", "creatures"])
            content.Write($"~/Figures/{name}.json", File.ReadAllBytes(Path.Combine(Figures(), $"{name}.json")));
        content.Write("~/Figures/figures.asset", File.ReadAllBytes(Path.Combine(Figures(), "figures.asset")))
            .Write("~/Figures/characters.json", $$"""{ "gu_xing": { {{look}} } }""")
            .Write("~/Skills/timelines.yaml", "gu_xing: {atk: attack@0.3}");
        // The fault lies in characters.json, but it is reported where the sheet of skills asks for
        // the figure.
        Assert.Contains($"timelines.yaml(1,1) gu_xing can't be drawn as Figures/characters.json tells: {problem}", content.Problems(), StringComparison.Ordinal);
    }

    /// <summary>
    /// The compiler fills in the path of this source file. The first ".." takes off the file name
    /// and the other three lead up to the folder that holds both tests and content, so the sources
    /// must still lie where they were compiled.
    /// </summary>
    private static string Figures([CallerFilePath] string here = "") => Path.Combine(here, "../../../../content/Assets/BuildSource/Figures");

    private static byte[] Png() => Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNk+A8AAQUBAScY42YAAAAASUVORK5CYII=");
}

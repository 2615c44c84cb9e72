using BattleSample;

/// <summary>
/// A frame of the battle screen up to the graphics call: 8 fighters with their bars, marks on the ground, 7 cards and all
/// that stands around the field. At most 2 ms, and nothing allocated while nothing new appears. Copying what it draws is the
/// least that any way of drawing it takes.
/// </summary>
[MemoryDiagnoser, InProcess]
public class BattleScreenBenchmarks
{
    /// <summary>The sample fight repeats itself after so many frames.</summary>
    private const int Round = 180;

    private readonly World world = new();
    private readonly SampleBattle battle;
    private readonly Vertex[] drawn, copy;

    public BattleScreenBenchmarks()
    {
        world.OpenPackedContent();
        Font.Default = world.Assets.Get<Font>("Assets/BuildSource/Fonts/text.ttf")!;
        FigureBook.Default = world.Assets.Get<FigureBook>("Assets/BuildSource/Figures/figures.asset");
        battle = SampleBattle.Show(world);
        for (var i = 0; i < Round * 4; i++)
            world.Step();
        drawn = world.System<Renderer>().Painter.Vertices.ToArray();
        copy = new Vertex[drawn.Length];
    }

    [Benchmark(Baseline = true)]
    public void CopyVertices() => drawn.CopyTo(copy, 0);

    /// <summary>Everybody breathes, nobody strikes.</summary>
    [Benchmark]
    public void Waiting()
    {
        battle.Enabled = false;
        world.Step();
    }

    /// <summary>With blows, effects and numbers.</summary>
    [Benchmark(OperationsPerInvoke = Round)]
    public void Fighting()
    {
        battle.Enabled = true;
        for (var i = 0; i < Round; i++)
            world.Step();
    }
}

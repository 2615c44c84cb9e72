using Scripts.GameMap;
using Scripts.GameMap.EventsGraph;

/// <summary>
/// A frame of a story map up to the graphics call, with all its people and things: at most 2 ms. Copying what it draws is the
/// least that any way of drawing it takes.
/// </summary>
[MemoryDiagnoser, InProcess]
public class MapBenchmarks
{
    private readonly World world = new();
    private readonly Vertex[] drawn, copy;
    private readonly K7PlayerInputControl control;
    private readonly K7NodeStoryFlag flag = new();
    private float side = 3;

    public MapBenchmarks()
    {
        world.OpenPackedContent();
        Font.Default = world.Assets.Get<Font>("Assets/BuildSource/Fonts/text.ttf")!;
        FigureBook.Default = world.Assets.Get<FigureBook>("Assets/BuildSource/Figures/figures.asset");
        _ = world.Scenes.Load("Assets/BuildSource/Maps/dukou").Result;
        // Among everybody who waits for the boat.
        K7GameSceneConfig.Current!.m_Player!.Transform.Position = new(0, 0, 5);
        for (var i = 0; i < 600; i++)
            world.Step();
        control = world.Scenes.First<K7PlayerInputControl>()!;
        drawn = world.System<Renderer>().Painter.Vertices.ToArray();
        copy = new Vertex[drawn.Length];
        flag.m_SingleFlag = new() { m_SetType = "Scene", m_Group = "渡头", m_StoryFLag = "来过" };
    }

    [Benchmark(Baseline = true)]
    public void CopyVertices() => drawn.CopyTo(copy, 0);

    [Benchmark]
    public void Standing() => world.Step();

    /// <summary>Back and forth.</summary>
    [Benchmark]
    public void Walking()
    {
        var player = K7GameSceneConfig.Current!.m_Player!.Transform;
        if (MathF.Abs(player.Position.x - side) < 0.5f || world.Time.Frame % 120 == 0)
            control.WalkTo(new(side = -side, 0, 5));
        world.Step();
    }

    /// <summary>The way across the map, around all that stands there.</summary>
    [Benchmark]
    public void FindingAWay() => control.WalkTo(new(12, 0, 13));

    [Benchmark]
    public Task<Node?> AskingAFlag() => flag.Play();
}

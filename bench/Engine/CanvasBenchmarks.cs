/// <summary>
/// A frame of a screen with 60 panels in a scrolled grid, each with a button and ten characters. Copying what a frame draws
/// is the least that any way of drawing it takes.
/// </summary>
[MemoryDiagnoser]
public class CanvasBenchmarks
{
    private readonly World world = new();
    private readonly RectTransform list;
    private readonly Label first;
    private readonly Vertex[] copy;
    private int number;

    public CanvasBenchmarks()
    {
        var view = new SceneObject("view", Canvas.Create("canvas").Transform);
        view.Rect.Size = new(1600, 1000);
        view.Add<Mask>();
        list = new SceneObject("list", view.Transform).Rect;
        list.Size = view.Rect.Size;
        list.Owner.Add<GridLayout>().Cell = new(150, 160);
        for (var i = 0; i < 60; i++)
        {
            var panel = new SceneObject("panel", list);
            panel.Add<Image>();
            panel.Add<Button>();
            var column = panel.Add<VerticalLayout>();
            (column.FitWidth, column.FitHeight) = (true, true);
            new SceneObject("text", panel.Transform).Add<Label>().Text = $"第{i + 10}个字符很多啊呀";
        }
        first = list.Owner.GetBelow<Label>()!;
        world.Input.Post(new(InputKind.PointerMove) { Position = new(960, 540) });
        for (var i = 0; i < 10; i++)
            world.Step();
        copy = world.System<Renderer>().Painter.Vertices.ToArray();
    }

    [Benchmark(Baseline = true)]
    public void CopyVertices() => world.System<Renderer>().Painter.Vertices.CopyTo(copy);

    [Benchmark]
    public void NothingChanges() => world.Step();

    [Benchmark]
    public void OneTextChanges()
    {
        first.Text = number++ % 2 == 0 ? "一二" : "三四五";
        world.Step();
    }

    [Benchmark]
    public void AllIsArrangedAnew()
    {
        list.Rebuild();
        world.Step();
    }
}

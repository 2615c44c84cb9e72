/// <summary>A list of 25 rows, 101 objects with 126 components: copied from its template, and built by code with the same values.</summary>
[MemoryDiagnoser]
public class CopyBenchmarks
{
    private readonly World world = new();
    /// <summary>
    /// Built once and left detached: CopyTemplate destroys its copy, not this object, so it can be
    /// copied again in the next call.
    /// </summary>
    private readonly SceneObject template = Build();

    [Benchmark(Baseline = true)]
    public void BuildByCode() => Show(Build());

    [Benchmark]
    public void CopyTemplate() => template.Instantiate().DestroyNow();

    private void Show(SceneObject list)
    {
        // Build returns a detached list, so entering the scene is a step of its own here and part
        // of the measured time.
        list.Enter(world.Scenes.Active);
        list.DestroyNow();
    }

    private static SceneObject Build()
    {
        var list = SceneObject.Detached("list", rectangle: true);
        list.Add<VerticalLayout>().Spacing = 8;
        // Each turn adds four objects and five components: 1 + 25 * 4 = 101 objects, and with the
        // layout 1 + 25 * 5 = 126 components.
        for (var i = 0; i < 25; i++)
        {
            var row = Below(list, "row", 0, 0, 600, 60);
            row.Add<Image>().Color = Color.Gray;
            var name = Below(row, "name", -200, 0, 160, 60).Add<Label>();
            (name.Text, name.Style) = ("名字", new() { Size = 24, Across = Align.Middle });
            Below(row, "count", 0, 0, 80, 60).Add<Label>().Text = "12";
            var buy = Below(row, "buy", 200, 0, 160, 50);
            buy.Add<Image>().Color = Color.Red;
            buy.Add<Button>().LabelDrop = 2;
        }
        return list;
    }

    private static SceneObject Below(SceneObject parent, string name, float x, float y, float width, float height)
    {
        var it = SceneObject.Detached(name, rectangle: true);
        (it.Rect.AnchoredPosition, it.Rect.SizeDelta) = (new(x, y), new(width, height));
        // Position and size are set before there is a parent, and are meant relative to it, hence
        // no keeping of the world place.
        it.Transform.SetParent(parent.Transform, keepWorld: false);
        return it;
    }
}

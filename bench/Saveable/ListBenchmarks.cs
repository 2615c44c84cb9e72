namespace Saveable.Bench;

/// <summary>Adding takes as long for the last item as for the first.</summary>
public class ListBenchmarks
{
    // Both lists keep their room from one round to the next.
    private readonly List<int> plain = [];
    private Hero hero = null!;

    [Params(1000, 10_000, 100_000)]
    public int Count { get; set; }

    [GlobalSetup]
    public void Create() => hero = Player.Create(1).Heroes[0];

    [Benchmark(Baseline = true)]
    public List<int> Plain()
    {
        var list = plain;
        list.Clear();
        for (var i = 0; i < Count; i++)
            list.Add(i);
        return list;
    }

    [Benchmark]
    public SList<int> Saveable()
    {
        var list = hero.Skills;
        list.Clear();
        for (var i = 0; i < Count; i++)
            list.Add(i);
        return list;
    }
}

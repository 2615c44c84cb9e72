namespace Base.Tests.Pools;

public sealed class SmallContainerTests
{
    [Fact]
    public void A_list_on_the_stack_ends_where_its_memory_does()
    {
        var list = ListBySpanG.Create(stackalloc int[2]);
        list.Add(1);
        var sum = 0;
        foreach (var one in list)
            sum += one;
        Assert.Equal(1, sum);
        list.Add(2);
        var full = false;
        try { list.Add(3); }
        catch (IndexOutOfRangeException) { full = true; }
        Assert.True(full && list.Count == 2);
        list.Clear();
        Assert.Equal((0, 2), (list.Count, list[1]));
    }

    [Fact]
    public void A_value_is_worked_out_once()
    {
        var cache = new KXConvertorCache<int, string>();
        Assert.Throws<TimeoutException>(() => cache.GetOrAdd(1, _ => throw new TimeoutException()));
        var calls = 0;
        Parallel.For(0, 100, _ => Assert.Equal("1", cache.GetOrAdd(1, key =>
        {
            Interlocked.Increment(ref calls);
            Thread.Sleep(5);
            return key.ToString();
        })));
        Assert.Equal(1, calls);
        Assert.Single(cache.DictDbgOnly);
    }
}

using System.Collections;

namespace Base.Tests.Collections;

public sealed class SmallContainerTests
{
    [Fact]
    public void Objects_of_a_class_are_numbered_by_all_threads()
    {
        var numbers = new int[1000];
        Parallel.For(0, numbers.Length, i => numbers[i] = SeqHelper<SmallContainerTests>.NextSeq);
        Assert.Equal(Enumerable.Range(0, numbers.Length), numbers.Order());
        Assert.Equal(0, SeqHelper<string>.NextSeq);
        Assert.NotSame(SyncObj<SmallContainerTests>.I, SyncObj<string>.I);
    }

    [Fact]
    public void A_lent_list_is_empty_before_and_after()
    {
        var list = new ArrayList();
        using (new ListAutoClearner(list, "列表没有清空"))
            list.Add(1);
        Assert.Empty(list);
        list.Add(2);
        Assert.Equal("列表没有清空", Assert.Throws<Exception>(() => new ListAutoClearner(list, "列表没有清空")).Message);
    }

    [Fact]
    public void Methods_of_an_interface_are_known()
    {
        Assert.True(MethodInfoHolder<MemoryStream, IDisposable>.Has(typeof(MemoryStream).GetMethod("Dispose", [])!));
        Assert.True(MethodInfoHolder<MemoryStream, IDisposable>.NotHas(typeof(MemoryStream).GetMethod("ToArray")!));
    }
}

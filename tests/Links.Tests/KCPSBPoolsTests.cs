/*
 * Checks that KCPSBPools, asked in AUTO mode, pools buffers only for a thread whose id
 * TestTicker.Red holds, and gives other threads unpooled ones.
 */
namespace Links.Tests;

public class KCPSBPoolsTests
{
    [Fact]
    public void Only_the_ticking_threads_use_their_buffers_again()
    {
        var (first, second) = (Take(), Take());
        Assert.Equal((AllocateMode.NOPOOL, 100, true), (first.State.AllocateMode, first.Size, first != second));

        TestTicker.Red.ThreadId = Environment.CurrentManagedThreadId;
        try
        {
            first = Take();
            Assert.Equal(AllocateMode.RED, first.State.AllocateMode);
            KCPSBPools.SmartReturn(first);
            Assert.Null(first.Data);
            Assert.Same(first, Take());
            // The line above took the returned buffer out again, so this take must yield another
            // instance.
            Assert.NotSame(first, Take());
        }
        finally
        {
            TestTicker.Red.ThreadId = 0;
        }

        static SmartBufferEx<KCPSBState> Take() => KCPSBPools.CreateFromPool(100, KCPDataDirection.SEND, AllocateMode.AUTO);
    }
}

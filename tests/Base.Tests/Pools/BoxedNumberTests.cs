/*
 * Checks the pooled boxes that carry a number as raw bytes, together with the pool status and the
 * counters. Spawn stores a value in a box, and a CastAndReturn method reads it as the wanted type
 * and gives the box back in the same call. The status tallies new, used, returned and dropped
 * boxes.
 */
namespace Base.Tests.Pools;

public sealed class BoxedNumberTests
{
    [Fact]
    public void A_box_is_used_again()
    {
        var pool = new KXBoxedIntPool(1);
        var box = pool.Spawn(5);
        Assert.Equal(5, box.CastAndReturn_int());
        // The first cast has already given the box back, so this one yields 0 and isn't counted as
        // a return.
        Assert.Equal(0, box.CastAndReturn_int());
        Assert.Same(box, pool.Spawn(7L));
        var other = pool.Spawn(1.5);
        other.Return();
        // The value is still read, but other already fills the only place in the pool, so this box
        // is dropped. That makes two returns and one drop for three uses.
        Assert.Equal(7, box.CastAndReturn_long());
        Assert.Equal("建2 用3 还2 丢1", pool.TheStatus.Info);
        Assert.Same(other, pool.Spawn(0));
    }

    [Fact]
    public void Each_cast_reads_the_low_bytes_as_its_type()
    {
        var pool = new KXBoxedIntPool(4);
        // 70000 - 65536 = 4464 is what the low two bytes hold.
        Assert.Equal(4464, pool.Spawn(70000).CastAndReturn_short());
        Assert.Equal(ushort.MaxValue, pool.Spawn(-1).CastAndReturn_ushort());
        Assert.Equal('谷', pool.Spawn('谷').CastAndReturn_char());
        Assert.Equal(255, pool.Spawn(-1).CastAndReturn_byte());
        Assert.Equal(-1, pool.Spawn(255).CastAndReturn_sbyte());
        Assert.Equal(uint.MaxValue, pool.Spawn(-1).CastAndReturn_uint());
        Assert.Equal(ulong.MaxValue, pool.Spawn(-1L).CastAndReturn_ulong());
        // The box holds an int with the bit pattern of 1.5f; the cast reinterprets these bits and
        // doesn't convert the number.
        Assert.Equal(1.5f, pool.Spawn(BitConverter.SingleToInt32Bits(1.5f)).CastAndReturn_float());
        Assert.Equal(-0.1, pool.Spawn(-0.1).CastAndReturn_double());
        Assert.True(pool.Spawn(1).CastAndReturn_bool());
        // Being nonzero isn't enough for true: 1 gives true, 2 gives false.
        Assert.False(pool.Spawn(2).CastAndReturn_bool());
    }

    [Fact]
    public void Other_boxes_are_read_too_if_they_hold_that_very_type()
    {
        Assert.Equal(3, KXBoxedInt.SmartCastAndReturn(new KXBoxedInt(3)));
        Assert.Equal(3, KXBoxedInt.SmartCastAndReturnLong(3L));
        // Unboxing needs the exact type, so a boxed int can't be read as a double.
        Assert.Throws<InvalidCastException>(() => KXBoxedInt.SmartCastAndReturnDouble(3));
    }

    [Fact]
    public void Boxes_are_equal_when_their_bytes_are()
    {
        Assert.Equal(new KXBoxedInt(double.NaN), new KXBoxedInt(double.NaN));
        // The two zeros are equal as numbers but differ in the sign bit; NaN above is the reverse
        // case.
        Assert.NotEqual(new KXBoxedInt(0.0), new KXBoxedInt(-0.0));
    }

    [Fact]
    public void A_status_is_complete_when_all_came_back()
    {
        var status = new KXPoolStatus();
        Assert.Equal("○", status.InfoEx);
        status.Combine(new() { Spawned = 2, Returned = 1, Newed = 2 });
        // Returned and dropped together must equal used: 1 + 0 falls short of 2, and one drop more
        // completes it.
        Assert.Equal("✗[建2 用2 还1 丢0]", status.InfoEx);
        status.Trashed++;
        Assert.Equal("✓[建2 用2 还1 丢1]", status.InfoEx);
    }

    [Fact]
    public void Counters_remember_the_most()
    {
        foreach (var counter in new IKXCounter[] { new DefaultKXCounter(), new ThreadSafeKXCounter() })
        {
            counter.Inc();
            counter.Inc();
            counter.Dec();
            counter.NewSize(10);
            // Dec lowers only the count; the maximum and the number of touches stay at 2.
            Assert.Equal((1, 2, 2, 10), (counter.Count, counter.MaxCount, counter.Touched, counter.MaxSize));
            counter.ResetMaxAndTouched();
            // Maximum and touches restart from the current count, 1, not from zero.
            Assert.Equal((1, 1, 1), (counter.Count, counter.MaxCount, counter.Touched));
            counter.NewSize(10);
            counter.Reset();
            // Reset sets the counts to zero but keeps the largest size.
            Assert.Equal((0, 0, 0, 10), (counter.Count, counter.MaxCount, counter.Touched, counter.MaxSize));
        }
    }

    [Fact]
    public void A_safe_counter_counts_every_thread()
    {
        var counter = new ThreadSafeKXCounter();
        // There is no Dec, so a single lost update would leave a value below 10,000.
        Parallel.For(0, 10_000, _ => counter.Inc());
        Assert.Equal((10_000, 10_000, 10_000), (counter.Count, counter.MaxCount, counter.Touched));
    }
}

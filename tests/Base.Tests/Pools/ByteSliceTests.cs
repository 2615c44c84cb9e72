/*
 * Checks byte buffers that rent their array from a pool and track which part of it is in use.
 * Append writes behind the used range and grows the array if needed, and Forward drops bytes from
 * its front. Handing over or combining buffers empties the source, so that each array is returned
 * once. The last test covers a second kind of buffer, which may also work on a borrowed array.
 */
using System.Buffers;

namespace Base.Tests.Pools;

public sealed class ByteSliceTests
{
    private static BufferFromPool Slice(params ReadOnlySpan<byte> bytes)
    {
        // Asks for just 4 bytes, so longer input has to make Append find room.
        var slice = BufferFromPool.Rent("test", 4);
        slice.Append(bytes);
        return slice;
    }

    [Fact]
    public void It_takes_in_bytes_behind_the_used_range()
    {
        var slice = BufferFromPool.Rent("test", 2);
        Assert.Equal(0, slice.Size);
        Assert.Same(slice.ToArray, slice.ToArray);
        slice.AppendIntAsBitConverter(1);
        // Drops three of the int's four bytes; on a little-endian machine the zero high byte is
        // left.
        slice.Forward(3);
        slice.Append(7);
        slice.Append(null, 0, 0);
        slice.Append([1, 2, 3, 4], 1, 2);
        slice.Append(new byte[100]);
        Assert.Equal([0, 7, 2, 3, 0], slice.ToArray[..5]);
        // The size is 1 + 1 + 2 + 100 = 104, and growing has left the index at 3.
        Assert.Equal((3, 104), (slice.Index, slice.Size));
        Assert.Equal("BufferFromPool.Forward越界", Assert.Throws<Exception>(() => slice.Forward(105)).Message);
        slice.Forward(104);
        // The refused Forward(105) changed nothing, as 3 + 104 = 107.
        Assert.Equal((107, 0), (slice.Index, slice.Size));
        slice.Return();
    }

    [Fact]
    public void Moving_to_the_front_leaves_nothing_behind()
    {
        var slice = Slice(1, 2, 3, 4, 5);
        slice.Forward(2);
        slice.MoveToBegin();
        // The two places freed at the end are zeroed, so no old 4 and 5 remain there.
        Assert.Equal([3, 4, 5, 0, 0], slice.Data![..5]);
        Assert.Equal((0, 3, (byte)4), (slice.Index, slice.Size, slice[1]));
        slice.Return();
    }

    [Fact]
    public void An_array_has_one_holder_at_a_time() => FreshBase.Run(static () =>
    {
        FakeHost.Use("Mem_BufferPoolTrace");
        var a = Slice(1, 2);
        // Swapping in a bigger array must not count twice: the owner still has one array below.
        a.EnsureFree(1000);
        var b = BufferFromPool.ChangeOwner(ref a, "B");
        Assert.Null(a.Data);
        // The array now belongs to b, so returning a must give nothing back.
        a.Return();
        Assert.Equal("B:1", KXByteBufferPool.DumpAlives());

        var c = Slice(3);
        var both = BufferFromPool.CombineAndDispose("both", ref b, ref c);
        Assert.Equal("both:1", KXByteBufferPool.DumpAlives());
        Assert.Equal([1, 2, 3], both.ToArrayAndDispose());
        // ToArrayAndDispose has already released the array, so this has no effect.
        both.Dispose();

        var empty = BufferFromPool.Rent("none", 0);
        var other = BufferFromPool.ChangeOwner(ref empty, "other");
        other = BufferFromPool.CombineAndDispose("all", ref other, ref empty);
        // Two buffers of size 0 hold no array, so combining them rents none and names no owner.
        Assert.Null(other.Data);
        Assert.Equal("", KXByteBufferPool.DumpAlives());
    });

    [Fact]
    public void Parts_of_arrays_are_copied_within_their_bounds()
    {
        Assert.Equal([2, 3], new[] { 1, 2, 3 }.SliceG(1));
        Assert.Equal([2], new[] { 1, 2, 3 }.SliceG(1, 1));
        // Null counts as an empty array as long as nothing is asked of it.
        Assert.Empty(((int[]?)null).SliceG(0, 0));
        Assert.Throws<ArgumentOutOfRangeException>(() => new[] { 1 }.SliceG(2));
        Assert.Throws<ArgumentOutOfRangeException>(() => new[] { 1 }.SliceG(1, 1));
    }

    private sealed class CountingPool : ArrayPool<byte>
    {
        /// <summary>
        /// Arrays now on loan: below zero would mean that something was returned that was never
        /// rented.
        /// </summary>
        public int Out;

        public override byte[] Rent(int minimumLength)
        {
            Out++;
            // Longer than asked, as real pools may do, so a size taken from the array length would
            // show up.
            return new byte[minimumLength + 3];
        }

        public override void Return(byte[] array, bool clearArray = false) => Out--;
    }

    [Fact]
    public void A_buffer_gives_back_what_it_rented_and_only_that()
    {
        var pool = new CountingPool();
        var buffer = pool.CreateSBEx(4, [1, 2, 3], 1, 2, "state");
        // The size is the 4 reserved bytes plus the 2 copied ones, which land at indexes 4 and 5.
        Assert.Equal((6, 2, 3, "state"), (buffer.Size, buffer.Data![4], buffer.Data[5], buffer.State));
        buffer.Dispose();
        buffer.Dispose();
        Assert.Equal((0, 0, null, null), (pool.Out, buffer.Size, buffer.Data, buffer.State));

        byte[] lent = [1, 2, 3];
        buffer.Reset(lent, 1, 2, "lent");
        Assert.Equal([2, 3], buffer.GetCommonBytes());
        buffer.ResetBeforeReturnToPool();
        // A lent array stays with its owner: returning it would bring the count to -1, and its
        // bytes are left as they were.
        Assert.Equal(0, pool.Out);
        Assert.Equal([1, 2, 3], lent);
    }
}

/*
 * Checks what outlives a single read: the reader that a thread keeps, and the boxes, lists and
 * stacks that this reader lends to nodes. Most tests run a callback through WireModel.Read, which
 * hands it the reader and complains afterwards if something borrowed wasn't given back. The last
 * test calls ProtoReader.Create and Recycle itself, in that order, to measure a bare read.
 */
using System.Runtime.CompilerServices;

namespace Serialization.Tests.Wire;

public class ReaderLifeTests
{
    private readonly WireModel model = new();

    [Fact]
    public void A_thread_keeps_its_reader_until_one_fails()
    {
        // The callback returns the reader itself, only to compare identities after the read has
        // ended.
        var first = model.Read("", reader => reader);
        Assert.Same(first, model.Read("", reader => reader));

        // The header announces a number that doesn't come, so ReadInt32 fails and this reader
        // isn't kept for the next call.
        Assert.ThrowsAny<Exception>(() => model.Read("08", reader => reader.ReadFieldHeader() + reader.ReadInt32()));
        var next = model.Read("", reader => reader);
        Assert.NotSame(first, next);

        ProtoReader.ResetLastReader();
        Assert.NotSame(next, model.Read("", reader => reader));
    }

    [Fact]
    public void A_thread_keeps_nobodys_model_alive()
    {
        // The model and the context live only in the frame of Use, which must not be inlined:
        // locals of this method could keep them alive through the collection.
        var (model, context) = Use();
        GC.Collect();
        Assert.False(model.IsAlive);
        Assert.False(context.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static (WeakReference, WeakReference) Use()
        {
            var model = TypeModel.Create("short-lived");
            var context = new SerializationContext();
            using var stream = new MemoryStream();
            model.Serialize(stream, "A", context);
            stream.Position = 0;
            Assert.Equal("A", model.Deserialize(stream, null, typeof(string), context));
            return (new(model), new(context));
        }
    }

    [Fact]
    public void Notices_what_nodes_kept()
    {
        // Declared outside the callback so that it can be disposed after the expected failure.
        KXPooledList list = default;
        Assert.Contains("IntPool", Assert.ThrowsAny<Exception>(() => model.Read("", reader => reader.BoxedIntPool.Spawn(1))).Message);
        Assert.Contains("PooledListCounter", Assert.ThrowsAny<Exception>(() => model.Read("", reader =>
        {
            list = new("Test", 1, reader.PooledListCounter);
            return 0;
        })).Message);
        list.Dispose();
        Assert.Contains("ContainerKXBoxConsumerStack", Assert.ThrowsAny<Exception>(() => model.Read("", reader =>
        {
            reader.ContainerKXBoxConsumerStack.Push(true);
            return 0;
        })).Message);

        // Whoever left a message half-way can't have given everything back.
        Assert.IsType<EndOfStreamException>(Record.Exception(() => model.Read("08", reader =>
        {
            // This box isn't returned either, but the failure of the read must come through, not a
            // complaint about the pool.
            reader.BoxedIntPool.Spawn(1);
            return reader.ReadFieldHeader() + reader.ReadInt32();
        })));
    }

    [Fact]
    public void Counts_what_it_used()
    {
        model.Read("", reader =>
        {
            var list = new KXPooledList("Test", 1, reader.PooledListCounter);
            list.Add(reader.BoxedIntPool.Spawn(1));
            list.Add(reader.BoxedIntPool.Spawn(2));
            var numbers = new List<int>();
            // Moves both numbers to the typed list, gives their boxes back and ends the pooled
            // list; hence two spawned and two returned below.
            list.AddKXBoxedAndDispose(numbers);
            return 0;
        });
        var status = model.RunStatus;
        Assert.Equal((1, 1, 2), (status.TotalPooledListCount, status.MaxPooledListCount, status.MaxPooledListSize));
        Assert.Equal((2, 2), (status.BoxedIntPoolStatus.Spawned, status.BoxedIntPoolStatus.Returned));

        // The reset clears the maximum and the box counts, but the total of lists stays 1.
        status.ResetDeserCounters();
        Assert.Equal((1, 0, 0), (status.TotalPooledListCount, status.MaxPooledListCount, status.BoxedIntPoolStatus.Spawned));
        Assert.Equal(1, status.Version);
    }

    [Fact]
    public void Allocates_nothing_but_what_it_reads()
    {
        var bytes = Convert.FromHexString(new WireModel().Write(writer =>
        {
            for (var field = 1; field < 400; field++)
            {
                ProtoWriter.WriteFieldHeader(field, WireType.Variant, writer);
                ProtoWriter.WriteInt32(field * field, writer);
            }
        }));
        var stream = new MemoryStream(bytes);
        var node = new Int32Serializer();
        // Early rounds may allocate, for instance for the first reader and its boxes. One round
        // without any allocation is enough, so the least of ten counts.
        var least = long.MaxValue;
        for (var round = 0; round < 10; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            stream.Position = 0;
            var reader = ProtoReader.Create(stream, model, null);
            while (reader.ReadFieldHeader() is var field and > 0)
                if (((KXBoxedInt)node.Read(null, reader)!).CastAndReturn_int() != field * field)
                    Assert.Fail("Not what was written");
            // Hands the reader back as unharmed, so that the next round can have it again without
            // a new one.
            ProtoReader.Recycle(reader, exceptionHappened: false);
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }
}

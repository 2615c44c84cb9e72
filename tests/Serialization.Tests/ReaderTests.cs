/*
 * Exercises the wire reader with small hex messages: how a thread reuses its reader, what a read
 * must give back or count, how damaged data fail, and how unknown fields are kept. WireModel.Read
 * runs a callback on a reader and so lets a test act as the node. The tests for damaged data use
 * Branch instead, a message type written by hand, whose Write and Read are given to the model so
 * that nested messages come back to them. Failures are recorded as exceptions and examined, since
 * the kind of exception tells which check stopped the reader.
 */
using System.Runtime.CompilerServices;

namespace Serialization.Tests.Wire;

public class ReaderLifeTests
{
    private readonly WireModel model = new();

    /// <summary>
    /// The callback returns the reader itself, so that its identity can be compared from one call
    /// to the next.
    /// </summary>
    [Fact]
    public void A_thread_keeps_its_reader_until_one_fails()
    {
        var first = model.Read("", reader => reader);
        Assert.Same(first, model.Read("", reader => reader));

        // 08 announces a number that never comes. The reader has failed half-way and must not be
        // used again, so the next call gets a different one.
        Assert.ThrowsAny<Exception>(() => model.Read("08", reader => reader.ReadFieldHeader() + reader.ReadInt32()));
        var next = model.Read("", reader => reader);
        Assert.NotSame(first, next);

        // Resetting makes the thread forget a reader that is still good, so even after a success a
        // new one appears.
        ProtoReader.ResetLastReader();
        Assert.NotSame(next, model.Read("", reader => reader));
    }

    [Fact]
    public void A_thread_keeps_nobodys_model_alive()
    {
        var (model, context) = Use();
        GC.Collect();
        Assert.False(model.IsAlive);
        Assert.False(context.IsAlive);

        // Only weak references may leave this method. If it were inlined, its locals could live on
        // in the caller's frame and keep the model and the context alive through the collection.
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

    /// <summary>
    /// Each callback takes something from the reader and ends normally without giving it back. The
    /// read must then fail with a message that names the pool, counter or stack concerned.
    /// </summary>
    [Fact]
    public void Notices_what_nodes_kept()
    {
        KXPooledList list = default;
        Assert.Contains("IntPool", Assert.ThrowsAny<Exception>(() => model.Read("", reader => reader.BoxedIntPool.Spawn(1))).Message);
        Assert.Contains("PooledListCounter", Assert.ThrowsAny<Exception>(() => model.Read("", reader =>
        {
            list = new("Test", 1, reader.PooledListCounter);
            return 0;
        })).Message);
        // Gives the list back only now, after its read has ended; until here it counts as still in
        // use.
        list.Dispose();
        Assert.Contains("ContainerKXBoxConsumerStack", Assert.ThrowsAny<Exception>(() => model.Read("", reader =>
        {
            reader.ContainerKXBoxConsumerStack.Push(true);
            return 0;
        })).Message);

        // Whoever left a message half-way can't have given everything back.
        Assert.IsType<EndOfStreamException>(Record.Exception(() => model.Read("08", reader =>
        {
            reader.BoxedIntPool.Spawn(1);
            return reader.ReadFieldHeader() + reader.ReadInt32();
        })));
    }

    /// <summary>
    /// One list with room for 1 grows to 2 entries, which gives one list in total, one at a time
    /// and a largest size of 2. Emptying it into numbers also returns both boxes, hence 2 spawned
    /// and 2 returned.
    /// </summary>
    [Fact]
    public void Counts_what_it_used()
    {
        model.Read("", reader =>
        {
            var list = new KXPooledList("Test", 1, reader.PooledListCounter);
            list.Add(reader.BoxedIntPool.Spawn(1));
            list.Add(reader.BoxedIntPool.Spawn(2));
            var numbers = new List<int>();
            list.AddKXBoxedAndDispose(numbers);
            return 0;
        });
        var status = model.RunStatus;
        Assert.Equal((1, 1, 2), (status.TotalPooledListCount, status.MaxPooledListCount, status.MaxPooledListSize));
        Assert.Equal((2, 2), (status.BoxedIntPoolStatus.Spawned, status.BoxedIntPoolStatus.Returned));

        // A reset clears the peaks and the pool's counters but keeps the total number of lists,
        // and it raises the version from 0 to 1.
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
        // The first rounds may still create the reader and fill pools. Only the cheapest of the
        // ten rounds counts, and it has to allocate nothing at all.
        var least = long.MaxValue;
        for (var round = 0; round < 10; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            stream.Position = 0;
            var reader = ProtoReader.Create(stream, model, null);
            // A header of 0 or less ends the message. CastAndReturn_int also hands the box back,
            // without which the pool would have to make a new one for each of the 399 fields.
            while (reader.ReadFieldHeader() is var field and > 0)
                if (((KXBoxedInt)node.Read(null, reader)!).CastAndReturn_int() != field * field)
                    Assert.Fail("Not what was written");
            // Leaves the reader to the next round's Create; otherwise each round would pay for a
            // new one.
            ProtoReader.Recycle(reader, exceptionHappened: false);
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }
}

public class DamagedDataTests
{
    private readonly WireModel model = Branch.Model;

    [Fact]
    public void Reads_what_was_written_however_it_comes()
    {
        var bytes = Convert.FromHexString(Branch.Sample().ToHex());
        // Four runs: both streams, each once with -1, where the end of the stream ends the
        // message, and once with the exact length.
        foreach (var stream in (Stream[])[new MemoryStream(bytes), new Trickle(bytes)])
        foreach (var length in (long[])[-1, bytes.Length])
        {
            stream.Position = 0;
            var read = model.Read(stream, length, reader => (Branch)Branch.Read(null, reader));
            // Branch has no equality of its own, so the copy is written again and its bytes are
            // compared.
            Assert.Equal(Convert.ToHexString(bytes), read.ToHex());
        }
    }

    /// <summary>What ends between two fields is a message, too, but a shorter one.</summary>
    [Fact]
    public void Notices_where_data_were_cut()
    {
        var bytes = Convert.FromHexString(Branch.Sample().ToHex());
        var whole = 0;
        for (var i = 0; i < bytes.Length; i++)
            if (Fails(bytes[..i]) is null)
                whole++;
        // The cuts that leave a valid message are the empty one, those behind fields 1 to 8,
        // behind each of the six children and behind field 1000. The cut behind field 1001 would
        // be the whole message, which the loop leaves out. New fields in Branch.Write change this
        // sum.
        Assert.Equal(1 + 8 + 6 + 1, whole);
    }

    /// <summary>
    /// A header is field &lt;&lt; 3 | layout: 08 is field 1 as a variant, 4A is field 9 as a
    /// string, and BA3E is field 999, which Branch doesn't know, so that SkipField meets the bad
    /// length. Of a variant's tenth byte only bit 0 still fits 64 bits, so 02 there is too much; 1F
    /// as the fifth byte likewise sets bit 32.
    /// </summary>
    [Theory]
    [InlineData("08")]                              // a header without a value
    [InlineData("0880")]                            // half a number
    [InlineData("08FFFFFFFFFFFFFFFFFFFF01")]        // a number of more than 64 bits
    [InlineData("08FFFFFFFFFFFFFFFFFF02")]
    [InlineData("08FFFFFFFF1F")]                    // more than 32 bits for an int
    [InlineData("0A")]                              // no such layout for an int
    [InlineData("0C")]                              // the end of a group that never began
    [InlineData("0F")]                              // no such layout at all
    [InlineData("01")]                              // field 0
    [InlineData("0000")]                            // something behind the end
    [InlineData("12FFFFFFFF07")]                    // a text, bytes, a message of 2 GB
    [InlineData("2AFFFFFFFF07")]
    [InlineData("4AFFFFFFFF07")]
    [InlineData("12FFFFFFFF0F")]                    // texts, bytes, messages of a negative length
    [InlineData("2AFFFFFFFF0F")]
    [InlineData("4AFFFFFFFF0F")]
    [InlineData("BA3EFFFFFFFF0F")]
    [InlineData("4A021205" + "4142434445")]         // a text that leaves its message
    [InlineData("4A014A044A024142")]                // a message that leaves its message
    [InlineData("4A0108" + "05")]                   // a number that does
    [InlineData("3B44")]                            // another group's end
    [InlineData("3A0138")]                          // a group's end in a message
    [InlineData("3A03188001")]                      // a decimal with 64 digits behind the point
    [InlineData("32040804100F")]                    // a date with such a unit, or of such a kind
    [InlineData("320408021007")]
    [InlineData("32040802180F")]
    [InlineData("320C08FEFFFFFFFFFFFFFFFF011000")]  // a date after the last one
    public void Fails_as_the_reader_does(string hex)
    {
        var failure = Fails(Convert.FromHexString(hex));
        Assert.NotNull(failure);
        // The offset shows that the failure went through the reader, which notes its position in
        // the exception.
        Assert.Contains("offset=", (string)failure.Data["protoSource"]!);
    }

    /// <summary>
    /// A stack overflow can't be caught and would end the test process, so the reader has to stop
    /// at some depth with a ProtoException. As groups, each of the 600,000 bytes opens another
    /// level.
    /// </summary>
    [Theory]
    [InlineData(WireType.String)]
    [InlineData(WireType.StartGroup)]
    public void Does_not_follow_messages_without_end(WireType wireType)
    {
        const int levels = 100_000;
        var bytes = new byte[levels * 6];
        for (var i = 0; i < bytes.Length; i += 6)
            if (wireType == WireType.StartGroup)
                bytes.AsSpan(i, 6).Fill(9 << 3 | 3);
            else
                // Each one claims to be as long as all that follows.
                new byte[] { 9 << 3 | 2, 0xFF, 0xFF, 0xFF, 0xFF, 7 }.CopyTo(bytes, i);
        Assert.IsType<ProtoException>(Fails(bytes));
        // Field 10 is unknown to Branch.Read, so the nested groups now go through SkipField
        // instead of ReadObject, and that path needs a limit, too.
        bytes.AsSpan().Replace<byte>(9 << 3 | 3, 10 << 3 | 3);
        Assert.NotNull(Fails(bytes));
    }

    [Fact]
    public void Makes_no_room_for_what_does_not_come()
    {
        // A text and bytes of 1 GB, for which there might be room, and some that really come.
        foreach (var hex in (string[])["128080808004", "2A8080808004"])
        {
            // The length is 4 << 28, or 1,073,741,824 bytes, but only 100 follow. Staying below 1
            // MiB shows that room is made for what arrives and not for what is announced.
            byte[] bytes = [.. Convert.FromHexString(hex), .. new byte[100]];
            var before = GC.GetAllocatedBytesForCurrentThread();
            Assert.ThrowsAny<Exception>(() => model.Read(new Trickle(bytes), -1, reader => Branch.Read(null, reader)));
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
        }
    }

    /// <summary>With what the member has already they would be longer than any array.</summary>
    [Fact]
    public void Adds_no_bytes_without_end()
    {
        var bytes = new byte[200_000];
        // The length is int.MaxValue, and the 3 bytes already there would make the sum overflow an
        // int. Expected is the plain end of the stream, neither an overflow nor a lack of memory.
        new byte[] { 0x0A, 0xFF, 0xFF, 0xFF, 0xFF, 7 }.CopyTo(bytes, 0);
        Assert.Throws<EndOfStreamException>(() => model.Read(new Trickle(bytes), -1, reader =>
            reader.ReadFieldHeader() > 0 ? ProtoReader.AppendBytes([1, 2, 3], reader) : null));
    }

    /// <summary>
    /// Returns null when the bytes are read as a whole message, otherwise whatever was thrown.
    /// </summary>
    private Exception? Fails(byte[] bytes) => Record.Exception(() => model.Read(bytes, reader => Branch.Read(null, reader)));
}

public class UnknownFieldTests
{
    /// <summary>
    /// Hands out the same extension whether or not it is asked to create one, so that all fields of
    /// a message gather in one buffer.
    /// </summary>
    private sealed class Keeper : IExtensible
    {
        public readonly BufferExtension Extension = new();
        public IExtension GetExtensionObject(bool createIfMissing) => Extension;
    }

    private readonly WireModel model = new();

    /// <summary>
    /// Each field comes twice, which shows that a second one is added behind the first. In the last
    /// case 0B and 0C enclose field 1, and 13 and 14 the group of field 2 within it.
    /// </summary>
    [Theory]
    [InlineData("08FEFFFFFFFFFFFFFFFF01")]      // a number of each layout, a text
    [InlineData("0D01020304")]
    [InlineData("090102030405060708")]
    [InlineData("BA3E03414243")]
    [InlineData("0B0801130D010203041412024142" + "0C")] // a group in a group
    public void Are_written_again_as_they_came(string field)
    {
        var keeper = new Keeper();
        model.Read(field + field, reader =>
        {
            while (reader.ReadFieldHeader() > 0)
                reader.AppendExtensionData(keeper);
            return 0;
        });
        Assert.Equal(field + field, model.Write(writer => ProtoWriter.AppendExtensionData(keeper, writer)));
        // Skipping must end exactly where keeping did: if it stopped a byte too early or late, the
        // next header would be read from the wrong place.
        model.Read(field + field, reader =>
        {
            while (reader.ReadFieldHeader() > 0)
                reader.SkipField();
            return 0;
        });
    }

    /// <summary>
    /// The text promises five bytes and brings one. What was copied up to the failure must not stay
    /// in the extension, or a later write would send a broken field.
    /// </summary>
    [Fact]
    public void Are_kept_only_whole()
    {
        var keeper = new Keeper();
        Assert.ThrowsAny<Exception>(() => model.Read("0A0541", reader =>
        {
            reader.ReadFieldHeader();
            reader.AppendExtensionData(keeper);
            return 0;
        }));
        Assert.Equal(0, keeper.Extension.GetLength());
        Assert.Equal("", model.Write(writer => ProtoWriter.AppendExtensionData(keeper, writer)));
    }
}

/// <summary>A message that holds itself, a value of every kind, and fields that its reader doesn't know.</summary>
internal sealed class Branch
{
    public int Number;
    public string Name = "";
    public long Big;
    public double Real;
    public byte[] Bytes = [];
    public DateTime Date;
    public decimal Price;
    public Guid Id;
    public readonly List<Branch> Branches = [];

    /// <summary>
    /// Makes a new model on each access. WriteObject and ReadObject find their way back to Write
    /// and Read through it.
    /// </summary>
    public static WireModel Model => new() { OnWrite = Write, OnRead = Read };

    /// <summary>A tree with long and short texts, some of them behind the end of a buffer.</summary>
    public static Branch Sample()
    {
        // The random Id makes each sample's bytes differ, so a test has to keep one sample's bytes
        // and compare with those.
        var root = new Branch { Number = -5, Name = "青岚谷", Big = 1L << 40, Real = 0.1, Price = 12.5m, Id = Guid.NewGuid() };
        for (var i = 0; i < 6; i++)
        {
            // The first child has an empty name and no bytes. The last has 485 characters of three
            // bytes each in UTF-8, 1455 bytes in all.
            var child = new Branch { Number = i * 1000, Name = new('字', i * 97), Date = new(2024, 1, 1 + i), Bytes = new byte[i * 40] };
            child.Branches.Add(new() { Number = i, Name = "叶" });
            root.Branches.Add(child);
        }
        return root;
    }

    public string ToHex() => Model.Write(writer => Write(this, writer));

    /// <summary>
    /// Writes every field even when it has its default value, and in a fixed order; the count of
    /// valid cuts in DamagedDataTests relies on both.
    /// </summary>
    public static void Write(object value, ProtoWriter writer)
    {
        var branch = (Branch)value;
        ProtoWriter.WriteFieldHeader(1, WireType.Variant, writer);
        ProtoWriter.WriteInt32(branch.Number, writer);
        ProtoWriter.WriteFieldHeader(2, WireType.String, writer);
        ProtoWriter.WriteString(branch.Name, writer);
        ProtoWriter.WriteFieldHeader(3, WireType.SignedVariant, writer);
        ProtoWriter.WriteInt64(branch.Big, writer);
        ProtoWriter.WriteFieldHeader(4, WireType.Fixed64, writer);
        ProtoWriter.WriteDouble(branch.Real, writer);
        ProtoWriter.WriteFieldHeader(5, WireType.String, writer);
        ProtoWriter.WriteBytes(branch.Bytes, writer);
        ProtoWriter.WriteFieldHeader(6, WireType.String, writer);
        BclHelpers.WriteDateTime(branch.Date, writer);
        ProtoWriter.WriteFieldHeader(7, WireType.StartGroup, writer);
        BclHelpers.WriteDecimal(branch.Price, writer);
        ProtoWriter.WriteFieldHeader(8, WireType.String, writer);
        BclHelpers.WriteGuid(branch.Id, writer);
        foreach (var one in branch.Branches)
        {
            ProtoWriter.WriteFieldHeader(9, WireType.String, writer);
            ProtoWriter.WriteObject(one, 0, writer);
        }
        // Read has no case for fields 1000 and 1001, so each sample also takes a group and a text
        // through SkipField.
        ProtoWriter.WriteFieldHeader(1000, WireType.StartGroup, writer);
        BclHelpers.WriteGuid(branch.Id, writer);
        ProtoWriter.WriteFieldHeader(1001, WireType.String, writer);
        ProtoWriter.WriteString(branch.Name, writer);
    }

    /// <summary>
    /// Fills the given branch or, on null, a new one, until the header is 0 at the end of the
    /// message or of the nested one.
    /// </summary>
    public static object Read(object? value, ProtoReader reader)
    {
        var branch = value as Branch ?? new();
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case 1:
                    branch.Number = reader.ReadInt32();
                    break;
                case 2:
                    branch.Name = reader.ReadString();
                    break;
                case 3:
                    // On the wire a signed variant looks like any other variant. Without the hint
                    // the zigzag number would be taken as it stands, and 1 << 40 would come back
                    // as 1 << 41.
                    reader.Hint(WireType.SignedVariant);
                    branch.Big = reader.ReadInt64();
                    break;
                case 4:
                    branch.Real = reader.ReadDouble();
                    break;
                case 5:
                    branch.Bytes = ProtoReader.AppendBytes(null, reader);
                    break;
                case 6:
                    branch.Date = BclHelpers.ReadDateTime(reader);
                    break;
                case 7:
                    branch.Price = BclHelpers.ReadDecimal(reader);
                    break;
                case 8:
                    branch.Id = BclHelpers.ReadGuid(reader);
                    break;
                case 9:
                    // Takes consecutive children in one go. TryReadFieldHeader consumes the next
                    // header only if it is field 9 again; any other is left for the outer loop.
                    do
                        branch.Branches.Add((Branch)ProtoReader.ReadObject(null, 0, reader)!);
                    while (reader.TryReadFieldHeader(9));
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        return branch;
    }
}

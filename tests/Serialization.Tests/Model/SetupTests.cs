/*
 * Checks how a RuntimeTypeModel is set up by code, and when it refuses to be. Types are described
 * through model[type] first; writing a message then generates the serializer, after which that
 * type can't be changed, so the order of setup and first use matters throughout. Further tests
 * cover several threads racing for the first use, surrogates, null items and the printed tree of
 * serializers. xUnit creates the class anew for each test, so no setup leaks from one to the next.
 */
namespace Serialization.Tests.Model;

public class SetupTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(SetupTests));

    [Fact]
    public void Code_can_describe_types_without_marks()
    {
        // With this off, a member of 0 is written too, which gives the 0800 for B below.
        model.UseImplicitZeroDefaults = false;
        model[typeof(Bean)].AddSubType(1, typeof(Plain)).AddSubType(5, typeof(Other));
        // Names without numbers are counted in the order given, so B is 1, A is 2 and List is 3.
        // Id belongs to Bean but may also be added here, under a number of its own.
        model[typeof(Plain)].Add(["B", "A"]).Add("List", out var list).Add(4096, "Id");
        list.OverwriteList = true;
        model[typeof(Bean)].Add("Id", out var id);
        // Sub-types take numbers from the same range as members, so the next one follows the 5 of
        // Other.
        Assert.Equal(6, id.FieldNumber);

        var row = new Plain { A = 1, List = { 5 }, Id = "a" };
        // The part of Plain is 0B, or 11, bytes long. Field 4096 with wire type 2 is 32770, which
        // as a varint is 828002. Id then appears again as field 6 of Bean, outside that part.
        Assert.Equal("0A0B" + "0800" + "1001" + "1805" + "82800201" + "61" + "320161", model.ToHex(row));
        Assert.Equivalent(row, model.DeepClone(row), strict: true);
        // Field 1, even when empty, tells that the object is a Plain; Bean itself is abstract.
        Assert.IsType<Plain>(model.FromHex<Bean>("0A00"));
    }

    [Fact]
    public void Refuses_what_cannot_work()
    {
        var bean = model[typeof(Bean)];
        // The calls on bean fail at once, whereas the faulty contracts further down are noticed
        // only when a message is written.
        Fails<ArgumentException>("Unable to determine member: X", () => bean.Add("X"));
        Fails<ArgumentException>("is not a valid sub-type of", () => bean.AddSubType(1, typeof(SetupTests)));
        Fails<InvalidOperationException>("non-sealed classes", () => model[typeof(Plain)].AddSubType(1, typeof(Plain)));
        Fails<ArgumentException>("inbuilt behaviour", () => _ = model[typeof(int)]);
        Fails<InvalidOperationException>("is not allowed", () => bean.AddSubType(1, typeof(Bean)));
        Fails<InvalidOperationException>("FieldNo重复：1, 1", () => model.ToHex(new Twice()));
        Fails<InvalidOperationException>("ReadOnly.Value没有set", () => model.ToHex(new ReadOnly()));
        Fails<NotSupportedException>("Nested or jagged", () => model.ToHex(new int[1][]));
        Fails<InvalidOperationException>("cannot be disabled on the default model", () => RuntimeTypeModel.Default.UseImplicitZeroDefaults = false);

        // Writing generates the serializer of Other, which closes this type to changes while the
        // rest of the model stays open.
        model.ToHex(new Other());
        Fails<InvalidOperationException>("cannot be changed once a serializer has been generated", () => model[typeof(Other)].Add("Id"));
        // Comes last, because freezing closes the whole model and would hide the other messages.
        // Writing still works afterwards.
        model.Frozen = true;
        Fails<InvalidOperationException>("The model cannot be changed once frozen", () => bean.Add("Id"));
        Assert.Equal("", model.ToHex(new Other()));
    }

    [Fact]
    public async Task Eight_threads_can_be_the_first()
    {
        // Animals must hold at least three items, as the odd threads take those at 1, 0, 2 and 1.
        var sample = Sample.Create();
        for (var round = 0; round < 20; round++)
        {
            // A model is built for the first time only once, so each round needs a new one to
            // repeat the race.
            var fresh = TypeModel.Create("fresh");
            using var start = new Barrier(8);
            // The barrier lets nobody through until all eight have arrived. LongRunning asks for
            // threads of their own, so that they needn't wait for the pool to grow.
            await Task.WhenAll(Enumerable.Range(0, 8).Select(i => Task.Factory.StartNew(() =>
            {
                start.SignalAndWait();
                // Some begin at the root of a tree of types and some at its leaves.
                object value = i % 2 == 0 ? sample : sample.Animals[i % 3];
                // In the first round model is as unused as fresh, so it is raced for as well.
                Assert.Equal(model.ToHex(value), fresh.ToHex(value));
                Assert.Equivalent(value, fresh.DeepClone(value), strict: true);
            }, TaskCreationOptions.LongRunning)));
        }
    }

    [Fact]
    public void Converts_surrogates()
    {
        var message = new WithSurrogate { Version = new(1, 2) };
        // Must be set before the first message, which fixes how Version is written.
        model[typeof(Version)].Surrogate = typeof(VersionText);
        // The inner message is a VersionText whose Text is 1.2, bytes 31 2E 32.
        Assert.Equal("0A05" + "0A03312E32", model.ToHex(message));
        Assert.Equal(message.Version, ((WithSurrogate)model.DeepClone(message)!).Version);
    }

    [Fact]
    public void Items_may_be_null_if_the_member_says_so()
    {
        model[typeof(Nulls)].Add("Texts", out var texts).Add("Numbers", out var numbers);
        // Each item now gets a group around it: an empty group (0B0C or 1314) is null, while a
        // group with an empty string or a 0 inside keeps that value apart from null.
        texts.SupportNull = numbers.SupportNull = true;
        var message = new Nulls { Texts = ["a", null, ""], Numbers = [0, null] };
        Assert.Equal("0B0A01610C" + "0B0C" + "0B0A000C" + "13080014" + "1314", model.ToHex(message));
        Assert.Equivalent(message, model.DeepClone(message), strict: true);
        // A list at the root has no member that could allow nulls, so the null item fails.
        Assert.Throws<NullReferenceException>(() => model.ToHex(new List<string?> { null }));
    }

    [Fact]
    public void Shows_its_trees()
    {
        // Registers a setter but no getter, which the tree shows as a cross for reading the member
        // and a tick for writing it.
        model.Booster.RegisterSet(typeof(Other), "Id", static (_, _) => { });
        model[typeof(Other)].Add("Id");
        // The literal has the line ends of the source, so they are changed to those of the
        // platform before comparing.
        Assert.Equal(
            """
            TypeSerializer[Serialization.Tests.Model.SetupTests.Other]
            	FieldDecorator 'Id' 速读× 速写√
            		TagDecorator#1
            			KXProtoBuf.StringSerializer

            """.ReplaceLineEndings(), model.DumpSers(static one => one == typeof(Other)));
    }

    /// <summary>
    /// Takes exceptions derived from T as well, and compares just a part of the message.
    /// </summary>
    private static void Fails<T>(string message, Action action) where T : Exception =>
        Assert.Contains(message, Assert.ThrowsAny<T>(action).Message, StringComparison.Ordinal);

    public abstract class Bean
    {
        public string? Id;
    }

    public sealed class Plain : Bean
    {
        public int A, B;
        public List<int> List { get; set; } = [];
    }

    [ProtoContract]
    public sealed class Other : Bean;

    public sealed class Nulls
    {
        public List<string?>? Texts;
        public int?[]? Numbers;
    }

    [ProtoContract]
    public sealed class Twice
    {
        [ProtoMember(1)] public int A;
        [ProtoMember(1)] public int B;
    }

    [ProtoContract]
    public sealed class ReadOnly
    {
        [ProtoMember(1)] public int Value => 1;
    }

    [ProtoContract]
    public sealed class WithSurrogate
    {
        [ProtoMember(1)] public Version? Version;
    }

    [ProtoContract]
    public sealed class VersionText
    {
        [ProtoMember(1)] public string? Text;

        /// <summary>
        /// Throws so that the test fails if this operator is chosen over the method marked
        /// ProtoConverter.
        /// </summary>
        public static explicit operator VersionText(Version version) => throw new NotSupportedException("The converter comes first");
        [ProtoConverter] public static VersionText From(Version version) => new() { Text = $"{version}" };
        /// <summary>
        /// The way back from the surrogate, used when reading.
        /// </summary>
        public static implicit operator Version(VersionText text) => new(text.Text!);
    }
}

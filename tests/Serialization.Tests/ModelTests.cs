/*
 * Exercises the serializer through whole models: expected hex on the way out, equal objects on the
 * way back and a telling message where a setup can't work. SerializerTests covers the static
 * Serializer, registered buffers, nesting depth and the index of nodes, SetupTests describes types
 * by code, and ContractMarkTests leaves that to attributes. The last two keep a model in an
 * instance field, and xUnit builds a new test object for each case, so each case calls
 * TypeModel.Create again. Within a test the order of setup matters, because a type refuses changes
 * once its serializer has been generated.
 */
using System.ComponentModel;
using System.Runtime.Serialization;
using System.Xml.Serialization;

namespace Serialization.Tests.Model;

public class SerializerTests
{
    [Fact]
    public void Writes_reads_and_copies_with_the_default_model()
    {
        using var stream = new MemoryStream();
        // The null goes into the same stream behind the dog, and the read below must still give
        // back the dog with its name.
        Serializer.Serialize<Animal>(stream, new Dog { Name = "汪" });
        Serializer.Serialize<Animal?>(stream, null);
        stream.Position = 0;
        Assert.Equal("汪", Assert.IsType<Dog>(Serializer.Deserialize<Animal>(stream)).Name);
        // A stream without a single byte gives the default of a value type instead of failing.
        Assert.Equal(0, Serializer.Deserialize<int>(Stream.Null));
        Assert.IsType<Dog>(Serializer.DeepClone<Animal>(new Dog()));

        // The stream is rewound because the earlier read used it up. Its bytes describe a Dog, so
        // asking for a Cat fails with a message that names both types.
        stream.Position = 0;
        var e = Assert.Throws<Exception>(() => Serializer.Deserialize<Cat>(stream));
        Assert.Equal("无法将类型[Serialization.Messages.Dog]转换为[Serialization.Messages.Cat]", e.Message);
    }

    [Fact]
    public void Writes_only_the_used_part_of_a_registered_buffer()
    {
        // Index 2 and Size 2 mark the bytes 07 and 08 as the used part. The hex is then 0A for
        // field 1 with a length, 02 for the length and the two bytes, whatever the size of the
        // rented array.
        var buffer = BufferFromPool.Rent(nameof(SerializerTests), 100, sizeSet: true);
        (buffer.Data![2], buffer.Data[3]) = (7, 8);
        (buffer.Index, buffer.Size) = (2, 2);
        object? heard = null;
        BlobFromPoolRegister.Register(buffer, "state", (_, state) => heard = state);
        var model = TypeModel.Create("blobs");
        Assert.Equal("0A020708", model.ToHex(buffer.Data));
        Assert.Equal("state", heard);
        // Without its registration the same array is written in full: 100 bytes alone make 200
        // digits, and the header comes on top. The buffer goes back to the pool last, as its array
        // is still read here.
        BlobFromPoolRegister.Remove(buffer);
        Assert.True(model.ToHex(buffer.Data).Length > 200);
        buffer.Return();
    }

    [ProtoContract]
    public class Nest
    {
        [ProtoMember(1)] public List<Nest> Inner { get; set; } = [];
        [ProtoMember(2)] public Dictionary<string, Nest> Named { get; set; } = [];
    }

    /// <summary>
    /// A dictionary entry is a message of its own between two nests, so 256 named nests use up as
    /// many levels as 512 listed ones.
    /// </summary>
    [Theory]
    [InlineData(512, false)]
    [InlineData(256, true)]
    public void Reads_messages_as_deep_as_it_writes_them(int most, bool named)
    {
        var model = TypeModel.Create("deep");
        var deepest = Make(most);
        Assert.Equal(model.ToHex(deepest), model.ToHex(model.FromHex<Nest>(model.ToHex(deepest))));
        // One level more must already fail while writing, and with exactly ProtoException, as
        // IsType accepts no derived type.
        Assert.IsType<ProtoException>(Record.Exception(() => model.ToHex(Make(most + 1))));

        // Builds from the inside out without recursion: Make(0) is an empty nest, and Make(2) has
        // two more wrapped around it.
        Nest Make(int depth)
        {
            var nest = new Nest();
            for (; depth > 0; depth--)
                nest = named ? new() { Named = { ["a"] = nest } } : new() { Inner = { nest } };
            return nest;
        }
    }

    [Fact]
    public void Remembers_which_node_serves_a_type()
    {
        var nodes = new IProtoSerializer[] { new Int32Serializer(), new StringSerializer() };
        // The index belongs to the type together with this very array: a copy with the same nodes
        // in the same order gets another index.
        var index = SerIndexFactory.Get(typeof(int), nodes);
        Assert.Same(index, SerIndexFactory.Get(typeof(int), nodes));
        Assert.NotSame(index, SerIndexFactory.Get(typeof(int), [.. nodes]));
        // The second pass repeats both lookups. Four calls leave the count at 2, so the null found
        // for int is remembered just like the node found for string.
        for (var i = 0; i < 2; i++)
        {
            Assert.Same(nodes[1], index.GetSpecificSerCached(typeof(string)));
            Assert.Null(index.GetSpecificSerCached(typeof(int)));
        }
        Assert.Equal(2, index.GetSpecificSerCount);
    }
}

public class SetupTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(SetupTests));

    [Fact]
    public void Code_can_describe_types_without_marks()
    {
        // With implicit zero defaults off, B = 0 has to appear in the hex below as 0800.
        model.UseImplicitZeroDefaults = false;
        model[typeof(Bean)].AddSubType(1, typeof(Plain)).AddSubType(5, typeof(Other));
        model[typeof(Plain)].Add(["B", "A"]).Add("List", out var list).Add(4096, "Id");
        list.OverwriteList = true;
        // Without a number of its own the member takes the one after the highest in use, and
        // sub-types count too: 1 and 5 are taken, so Id gets 6.
        model[typeof(Bean)].Add("Id", out var id);
        Assert.Equal(6, id.FieldNumber);

        var row = new Plain { A = 1, List = { 5 }, Id = "a" };
        // The sub-type comes first, as field 1 with 11 bytes: B is 0800, A is 1001, the list item
        // is 1805, and Id of Plain has the tag 4096 * 8 + 2 = 32770, which is 828002 as a varint,
        // then its length and 61. The Id of Bean follows outside as field 6, whose tag is 32.
        Assert.Equal("0A0B" + "0800" + "1001" + "1805" + "82800201" + "61" + "320161", model.ToHex(row));
        Assert.Equivalent(row, model.DeepClone(row), strict: true);
        // An empty field 1 is enough to choose Plain; Bean itself is abstract and could not be
        // created.
        Assert.IsType<Plain>(model.FromHex<Bean>("0A00"));
    }

    [Fact]
    public void Refuses_what_cannot_work()
    {
        // Taken while the model still accepts changes, and used again after the freeze to show
        // that a type obtained earlier is closed as well.
        var bean = model[typeof(Bean)];
        Fails<ArgumentException>("Unable to determine member: X", () => bean.Add("X"));
        Fails<ArgumentException>("is not a valid sub-type of", () => bean.AddSubType(1, typeof(SetupTests)));
        Fails<InvalidOperationException>("non-sealed classes", () => model[typeof(Plain)].AddSubType(1, typeof(Plain)));
        Fails<ArgumentException>("inbuilt behaviour", () => _ = model[typeof(int)]);
        Fails<InvalidOperationException>("is not allowed", () => bean.AddSubType(1, typeof(Bean)));
        Fails<InvalidOperationException>("FieldNo重复：1, 1", () => model.ToHex(new Twice()));
        Fails<InvalidOperationException>("ReadOnly.Value没有set", () => model.ToHex(new ReadOnly()));
        Fails<NotSupportedException>("Nested or jagged", () => model.ToHex(new int[1][]));
        Fails<InvalidOperationException>("cannot be disabled on the default model", () => RuntimeTypeModel.Default.UseImplicitZeroDefaults = false);

        // Writing an Other generates its serializer, which is what makes the next Add fail.
        // Freezing comes after that, since it would answer the earlier attempts with its own
        // message.
        model.ToHex(new Other());
        Fails<InvalidOperationException>("cannot be changed once a serializer has been generated", () => model[typeof(Other)].Add("Id"));
        model.Frozen = true;
        Fails<InvalidOperationException>("The model cannot be changed once frozen", () => bean.Add("Id"));
        // A frozen model goes on serving a type; Other has no numbered members, so its hex is
        // empty.
        Assert.Equal("", model.ToHex(new Other()));
    }

    [Fact]
    public async Task Eight_threads_can_be_the_first()
    {
        var sample = Sample.Create();
        for (var round = 0; round < 20; round++)
        {
            var fresh = TypeModel.Create("fresh");
            // The barrier releases the eight tasks together, so that they meet a model that hasn't
            // served a type yet. LongRunning asks for threads outside the pool, where tasks
            // blocked at the barrier could otherwise hold up those not yet started.
            using var start = new Barrier(8);
            await Task.WhenAll(Enumerable.Range(0, 8).Select(i => Task.Factory.StartNew(() =>
            {
                start.SignalAndWait();
                // Some begin at the root of a tree of types and some at its leaves.
                object value = i % 2 == 0 ? sample : sample.Animals[i % 3];
                // In round 0 the field's model is new to these types too, so both models are raced
                // there; later rounds race just the fresh one.
                Assert.Equal(model.ToHex(value), fresh.ToHex(value));
                Assert.Equivalent(value, fresh.DeepClone(value), strict: true);
            }, TaskCreationOptions.LongRunning)));
        }
    }

    [Fact]
    public void Converts_surrogates()
    {
        var message = new WithSurrogate { Version = new(1, 2) };
        model[typeof(Version)].Surrogate = typeof(VersionText);
        // The outer field holds 5 bytes, which are the VersionText message: field 1, length 3 and
        // the characters 1.2.
        Assert.Equal("0A05" + "0A03312E32", model.ToHex(message));
        Assert.Equal(message.Version, ((WithSurrogate)model.DeepClone(message)!).Version);
    }

    [Fact]
    public void Items_may_be_null_if_the_member_says_so()
    {
        model[typeof(Nulls)].Add("Texts", out var texts).Add("Numbers", out var numbers);
        // Each item now travels in a group of its own, and an empty group stands for null. That is
        // why the empty string needs 0A00 and the number 0 needs 0800 inside their groups: without
        // them they would read back as null.
        texts.SupportNull = numbers.SupportNull = true;
        var message = new Nulls { Texts = ["a", null, ""], Numbers = [0, null] };
        Assert.Equal("0B0A01610C" + "0B0C" + "0B0A000C" + "13080014" + "1314", model.ToHex(message));
        Assert.Equivalent(message, model.DeepClone(message), strict: true);
        // A bare list has no member on which SupportNull could be set, so its null item is
        // refused.
        Assert.Throws<NullReferenceException>(() => model.ToHex(new List<string?> { null }));
    }

    [Fact]
    public void Shows_its_trees()
    {
        // Just a setter is registered for Id, so the dump ticks 速写 and crosses 速读.
        model.Booster.RegisterSet(typeof(Other), "Id", static (_, _) => { });
        model[typeof(Other)].Add("Id");
        Assert.Equal(
            """
            TypeSerializer[Serialization.Tests.Model.SetupTests.Other]
            	FieldDecorator 'Id' 速读× 速写√
            		TagDecorator#1
            			KXProtoBuf.StringSerializer

            """.ReplaceLineEndings(), model.DumpSers(static one => one == typeof(Other)));
    }

    /// <summary>
    /// Accepts exceptions derived from T and needs just a part of the message, compared ordinally
    /// so that the culture of the machine plays no role.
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
        /// Throws so that the test fails if this operator is chosen over From, which carries the
        /// ProtoConverter mark. The way back uses the implicit operator below.
        /// </summary>
        public static explicit operator VersionText(Version version) => throw new NotSupportedException("The converter comes first");
        [ProtoConverter] public static VersionText From(Version version) => new() { Text = $"{version}" };
        public static implicit operator Version(VersionText text) => new(text.Text!);
    }
}

public class ContractMarkTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(ContractMarkTests));

    /// <summary>
    /// Implicit numbers follow the ordinal order of names, in which capitals come before small
    /// letters: B is 1, Old is 2, a is 3, and Pinned keeps its 7, whose tag is 7 * 8 = 38 in hex.
    /// For Data the offset 10 is added to the order, so First is field 10 (50) and Second field 11
    /// (58).
    /// </summary>
    public static TheoryData<object, string> Numbered => new()
    {
        // "Old" stands for d, between B and a.
        { new Public { a = 1, B = 2, d = 3, Pinned = 4 }, "0802 1003 1801 3804" },
        { new Hidden(5), "0805" },
        { new Data { Second = 2, First = 1 }, "5001 5802" },
        { new Xml { Number = 1, Names = ["a"] }, "1001 1A0161" },
        { new Both { Number = 1, Other = 2 }, "0802 4801" },
        { new One { Value = Renumbered.B }, "0863" },
    };

    [Theory]
    [MemberData(nameof(Numbered))]
    public void Give_members_their_numbers(object message, string hex) =>
        Assert.Equal(hex.Replace(" ", "", StringComparison.Ordinal), model.ToHex(message));

    [Theory]
    [InlineData(0, 5, false, "1000")]          // 0 isn't what a new object has
    [InlineData(20, 0, false, "0814 1000")]
    [InlineData(20, 7, true, "0814 1007 1801 2003")]
    public void Leave_out_only_what_a_new_object_has(int life, int level, bool withNote, string hex)
    {
        var message = new Started { Life = life, Level = level, Note = withNote ? 3 : 0, NoteSpecified = withNote, Secret = withNote ? 1 : 0 };
        // For Life 0 the level and the hex are set here, and the hex of the row isn't the one
        // compared. Life is written as 0800 because a new object has 100, while Level 5 is what a
        // new object has and is left out.
        if (life == 0)
            (message.Life, message.Level, hex) = (0, 5, "0800");
        Assert.Equal(hex.Replace(" ", "", StringComparison.Ordinal), model.ToHex(message));
        // NoteSpecified is compared too although no field carries it, so reading Note has to set
        // it to true.
        Assert.Equivalent(message, model.DeepClone(message), strict: true);
    }

    [ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
    public sealed class Public
    {
        public int a;
        public int B { get; set; }
        [ProtoMember(Name = "Old")] public int d;
        [ProtoMember(7)] public int Pinned;
        /// <summary>
        /// The nines would show up in the hex if one of these members were picked up by mistake.
        /// </summary>
        [ProtoIgnore] public int C = 9;
        [XmlIgnore] public int E = 9;
        /// <summary>
        /// Properties without a setter can't be filled on reading, so AllPublic has to pass them
        /// over.
        /// </summary>
        public int Computed => a + B;
        public string Described => $"{a}";
        internal int Hidden = 9;
    }

    /// <summary>
    /// The parameter is captured in a private field, which AllFields finds and numbers 1. There is
    /// no constructor without parameters, so SkipConstructor lets an object be made without running
    /// one.
    /// </summary>
    [ProtoContract(ImplicitFields = ImplicitFields.AllFields, SkipConstructor = true)]
    public sealed class Hidden(int number)
    {
        /// <summary>
        /// An event like this has a private delegate field behind it, which must not be numbered as
        /// a member.
        /// </summary>
        public event Action? Changed;
        public int Number => number;
        public void Change() => Changed?.Invoke();
    }

    [DataContract]
    [ProtoContract(DataMemberOffset = 10)]
    public sealed class Data
    {
        [DataMember(Order = 1)] public int Second;
        [DataMember(Order = 0)] public int First;
        public int Unmarked = 9;
    }

    [XmlType]
    public sealed class Xml
    {
        [XmlElement(Order = 2)] public int Number;
        [XmlArray(Order = 3)] public List<string>? Names;
        /// <summary>
        /// Marked but without an order, so it has no number to travel under and stays out of the
        /// hex.
        /// </summary>
        [XmlElement] public int Unnumbered = 9;
    }

    [DataContract]
    public sealed class Both
    {
        /// <summary>
        /// ProtoMember wins over both other marks: the number is 9 and not 3, and XmlIgnore doesn't
        /// remove the member.
        /// </summary>
        [ProtoMember(9), DataMember(Order = 3), XmlIgnore] public int Number;
        [DataMember(Order = 1)] public int Other;
    }

    [ProtoContract]
    public sealed class One
    {
        [ProtoMember(1)] public Renumbered Value;
    }

    /// <summary>
    /// B has the value 1 in memory but travels as 99, which is 63 in hex.
    /// </summary>
    public enum Renumbered { A, [ProtoEnum(99)] B }

    [ProtoContract]
    public sealed class Started
    {
        /// <summary>
        /// No attribute states this default, so the model has to learn it from a new object: 100
        /// would be left out, but 0 is written.
        /// </summary>
        [ProtoMember(1)] public int Life = 100;
        [ProtoMember(2), DefaultValue(5)] public int Level = 5;
        [ProtoMember(3)] public int Secret;
        [ProtoMember(4)] public int Note;
        /// <summary>
        /// Decides whether Note is written, by its name alone, and through ShouldSerializeSecret it
        /// decides the same for Secret.
        /// </summary>
        [ProtoIgnore] public bool NoteSpecified;

        public bool ShouldSerializeSecret() => NoteSpecified;
    }
}

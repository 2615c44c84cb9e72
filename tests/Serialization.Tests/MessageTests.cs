/*
 * Pins down the bytes the runtime model writes and how it reads them back: members, root values,
 * inheritance, merging into existing objects, shared references and damaged input. Each test class
 * has its own model, created by name, and works through ToHex, FromHex or DeepClone. The last
 * class compares a model that has accessors with one that has none, so both must agree on the same
 * input.
 */
using KXFrameWork.Reflection;

namespace Serialization.Tests.Model;

/// <summary>The bytes are worked out by hand from the rules of the encoding.</summary>
public class EncodingTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(EncodingTests));

    /// <summary>
    /// A tag is the field number times 8 plus the wire type: 08 is field 1 as a varint, 0A is field
    /// 1 with a length. A plain 0 is left out, a nullable 0 is written, and -1 is widened to 64
    /// bits and takes ten bytes. A Dictionary&lt;string, int&gt; leaves out a value of 0 or an
    /// empty key, while a KeyValuePair member writes its 0 and so does an int key.
    /// </summary>
    public static TheoryData<object, string> Messages => new()
    {
        { new One<int>(0), "" },
        { new One<int>(150), "08 9601" },
        { new One<int>(-1), "08 FFFFFFFFFFFFFFFFFF01" },
        { new One<int?>(0), "08 00" },
        { new One<string>(""), "0A 00" },
        { new One<Weather>(Weather.Rain), "08 05" },
        { new One<Sides>(Sides.Left | Sides.Right), "08 03" },
        { new One<byte[]>([1, 2]), "0A 02 0102" },
        { new One<One<int>>(new(0)), "0A 00" },
        { new One<Cell>(new() { Row = 1 }), "0A 02 1001" },
        { new One<KeyValuePair<string, int>>(new("a", 0)), "0A 05 0A0161 1000" },
        { new One<(int, string?)>((5, null)), "0A 02 0805" },
        { new One<List<int>>([0, 1]), "08 00  08 01" },
        { new One<string[]>(["a", ""]), "0A 01 61  0A 00" },
        { new One<Dictionary<string, int>>(new() { ["a"] = 0, [""] = 2 }), "0A 03 0A0161  0A 02 1002" },
        { new One<Dictionary<int, List<int>>>(new() { [0] = [7, 8] }), "0A 06 0800 1007 1008" },
        // The members of a derived type come first, each level in a field of the one below.
        { new Kitten { Name = "a", Lives = 9, Weeks = 5 }, "52 06  52 02 0805  0809  0A0161" },
        { new Layouts { ZigZag = -2, Fixed = 3, Floats = [1], Longs = [-1, 64] }, "08 03  15 03000000  1A 04 0000803F  22 03 01 8001" },
        { new Layouts { Group = new(7) }, "2B 08 07 2C" },
    };

    [Theory]
    [MemberData(nameof(Messages))]
    public void Follows_the_published_rules(object message, string hex)
    {
        var expected = hex.Replace(" ", "", StringComparison.Ordinal);
        Assert.Equal(expected, model.ToHex(message));
        Assert.Equivalent(message, model.Deserialize(new MemoryStream(Convert.FromHexString(expected)), null, message.GetType()), strict: true);
    }

    /// <summary>Any layout that fits is read, whatever the member writes.</summary>
    [Theory]
    [InlineData("08 01  08 02")]
    [InlineData("0A 02 01 02")]
    [InlineData("08 01  0A 01 02")]
    [InlineData("0A 01 01  0A 00  0D 02000000  12 03 010203")]
    public void Reads_packed_and_single_items(string hex) => Assert.Equal([1, 2], model.FromHex<One<List<int>>>(hex).Value!);

    [ProtoContract]
    public sealed class One<T>(T? value)
    {
        public One() : this(default) { }

        [ProtoMember(1)] public T? Value = value;
    }

    [ProtoContract]
    public sealed class Layouts
    {
        [ProtoMember(1, DataFormat = DataFormat.ZigZag)] public int ZigZag;
        [ProtoMember(2, DataFormat = DataFormat.FixedSize)] public int Fixed;
        [ProtoMember(3, IsPacked = true)] public float[]? Floats;
        /// <summary>
        /// Zigzag applies to the items inside the packed block: -1 becomes 1 and 64 becomes 128, so
        /// the block is 01 8001, three bytes long.
        /// </summary>
        [ProtoMember(4, IsPacked = true, DataFormat = DataFormat.ZigZag)] public List<long>? Longs;
        /// <summary>
        /// A group has no length; it runs from the start tag 2B to the end tag 2C.
        /// </summary>
        [ProtoMember(5, DataFormat = DataFormat.Group)] public One<int>? Group;
    }
}

public class ReadingTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(ReadingTests));

    /// <summary>
    /// In the third row A comes twice, as 9 and then 1, and the last one counts. The fourth adds
    /// fields 4 to 7, which Three lacks: a varint, a block with a length, a group (33 to 34) and
    /// four fixed bytes. The reader must skip each by its wire type to find the next tag.
    /// </summary>
    [Theory]
    [InlineData("08 01  10 02  18 03")]
    [InlineData("18 03  08 01  10 02")]
    [InlineData("08 09  18 03  10 02  08 01  18 03")]
    [InlineData("20 07  18 03  2A 02 0801  10 02  33 08 01 34  08 01  3D 00000000")]
    public void Takes_fields_in_any_order_and_passes_over_others(string hex) =>
        Assert.Equivalent(new Three { A = 1, B = 2, C = 3 }, model.FromHex<Three>(hex), strict: true);

    [Fact]
    public void Adds_to_what_is_there()
    {
        var cat = new Cat { Name = "a" };
        var there = new Holder { Animal = cat, Numbers = [1], Array = [1], Bytes = [1], Counts = new() { ["a"] = 1, ["b"] = 1 } };
        var (numbers, counts) = (there.Numbers, there.Counts);
        // Replaced shares its list with Numbers, so clearing that list in place would show:
        // numbers would end as [5] instead of [1, 2].
        there.Replaced = numbers;

        var read = model.FromHex("0A 04 5202 0809  10 02  18 02  22 01 02  2A 05 0A0161 1002  30 05", there);

        Assert.Same(there, read);
        Assert.Same(cat, read.Animal);
        Assert.Equal(("a", 9), (cat.Name, cat.Lives));
        Assert.Same(numbers, read.Numbers);
        Assert.Equal([1, 2], numbers);
        Assert.Equal([1, 2], read.Array!);
        Assert.Equal([1, 2], read.Bytes!);
        Assert.Same(counts, read.Counts);
        Assert.Equal(new() { ["a"] = 2, ["b"] = 1 }, counts);
        Assert.Equal([5], read.Replaced!);
    }

    /// <summary>Other writers put the fields of the base first.</summary>
    [Fact]
    public void Learns_late_which_type_an_object_has()
    {
        // Name arrives while nothing says more than Animal. The first 52 then makes it a Cat with
        // Lives 9, and the inner 52 a Kitten with Weeks 5, so what was read earlier has to survive
        // both changes of type.
        var kitten = Assert.IsType<Kitten>(model.FromHex<Animal>("0A0161  52 06 0809 52020805"));
        Assert.Equal(("a", 9, 5), (kitten.Name, kitten.Lives, kitten.Weeks));
    }

    /// <summary>
    /// Tag 52 is field 10, a Cat, and 5A is field 11, a Dog. In the second row the name comes
    /// first, so the type is settled late.
    /// </summary>
    [Theory]
    [InlineData("52 00  5A 00")]
    [InlineData("0A0161  5A 00  52 00")]
    public void Refuses_an_object_of_two_types(string hex) =>
        Assert.Throws<ProtoException>(() => model.FromHex<Animal>(hex));

    [Fact]
    public void Fills_what_the_application_made()
    {
        // Array is filled from its first slot, so the third stays 0, and a fourth item fails
        // instead of making it larger. List keeps its 7 and gets the items after it.
        var filled = model.FromHex<Full>("08 01  08 02  10 01  10 02");
        Assert.Equal([1, 2, 0], filled.Array!);
        Assert.Equal([7, 1, 2], filled.List);

        Assert.Throws<IndexOutOfRangeException>(() => model.FromHex<Full>("08 01  08 02  08 03  08 04"));
        Assert.Contains("KXFullArray没有创建", Assert.Throws<Exception>(() => model.FromHex("08 01", new Full { Array = null })).Message);
    }

    [Fact]
    public void Keeps_unknown_fields_for_those_who_want()
    {
        // One field of each wire type, numbered 2 to 6: varint, block with a length, four bytes,
        // eight bytes and group.
        const string unknown = "1001" + "1A0161" + "25 01000000" + "29 0200000000000000" + "33 0801 34";
        var message = model.FromHex<Extended>("0801" + unknown);
        message.Number = 2;
        Assert.Equal(("0802" + unknown).Replace(" ", "", StringComparison.Ordinal), model.ToHex(message));
    }

    [Fact]
    public void An_array_may_hold_one_of_a_derived_type()
    {
        // Array covariance lets a Cat[] stand in an Animal[] member, so the array's own element
        // type differs from the declared one.
        var read = (Herd)model.DeepClone(new Herd { Animals = new Cat[] { new() { Lives = 9 } } })!;
        Assert.Equal(9, Assert.IsType<Cat>(Assert.Single(read.Animals!)).Lives);
    }

    [ProtoContract]
    public sealed class Herd
    {
        [ProtoMember(1)] public Animal[]? Animals;
    }

    [ProtoContract]
    public sealed class Three
    {
        [ProtoMember(1)] public int A;
        [ProtoMember(2)] public int B { get; set; }
        [ProtoMember(3)] public int C;
    }

    [ProtoContract]
    public sealed class Holder
    {
        [ProtoMember(1)] public Animal? Animal;
        [ProtoMember(2)] public List<int>? Numbers;
        [ProtoMember(3)] public int[]? Array;
        [ProtoMember(4)] public byte[]? Bytes;
        [ProtoMember(5)] public Dictionary<string, int>? Counts;
        [ProtoMember(6, OverwriteList = true)] public List<int>? Replaced;
    }

    [ProtoContract]
    public sealed class Full
    {
        [ProtoMember(1), KXFullCollection] public int[]? Array = new int[3];
        [ProtoMember(2), KXFullCollection] public List<int> List { get; } = [7];
    }

    [ProtoContract]
    public sealed class Extended : IExtensible
    {
        /// <summary>
        /// One buffer for the life of the object: bytes put there in reading must be found again in
        /// writing, whatever createIfMissing says.
        /// </summary>
        private readonly BufferExtension others = new();
        [ProtoMember(1)] public int Number;

        public IExtension GetExtensionObject(bool createIfMissing) => others;
    }
}

public class RootValueTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(RootValueTests));

    /// <summary>
    /// A value that is no message itself becomes field 1, and a collection repeats that field. A
    /// root 0 is written, unlike a plain int member. Cell and KeyValuePair are messages already and
    /// get no wrapper. In the nested dictionary 0A0C covers 12 bytes: three for the key, two for
    /// 1207 and seven for the inner entry.
    /// </summary>
    public static TheoryData<object, string> Values => new()
    {
        { 0, "0800" },
        { "a", "0A0161" },
        { Weather.Rain, "0805" },
        { new byte[] { 1, 2 }, "0A020102" },
        { new[] { 1, 2 }, "08010802" },
        { new List<Cell> { new() { Row = 1 } }, "0A021001" },
        { new List<string>(), "" },
        { new Dictionary<int, string> { [0] = "" }, "0A0408001200" },
        { new Dictionary<string, Dictionary<string, Animal>> { ["a"] = new() { ["b"] = new Dog() } }, "0A0C 0A0161 1207 0A0162 1202 5A00" },
        { new Cell { Column = 1 }, "0801" },
        { new KeyValuePair<int, string>(1, "a"), "0801120161" },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void Are_the_one_field_of_a_message(object value, string hex)
    {
        var bytes = Convert.FromHexString(hex.Replace(" ", "", StringComparison.Ordinal));
        Assert.Equal(Convert.ToHexString(bytes), model.ToHex(value));
        var read = model.Deserialize(new MemoryStream(bytes), null, value.GetType());
        // The empty list has no bytes at all and must still come back as a list, not as null.
        Assert.IsType(value.GetType(), read);
        Assert.Equivalent(value, read, strict: true);
        Assert.Equivalent(value, model.DeepClone(value), strict: true);
    }

    /// <summary>
    /// A missing string key is read as an empty string, not null, and a repeated key overwrites the
    /// earlier value instead of throwing.
    /// </summary>
    [Theory]
    [InlineData("0A02 1005", "", 5)]                        // other writers leave out what is empty
    [InlineData("0A05 0A0161 1005  0A05 0A0161 1006", "a", 6)]
    public void Entries_may_lack_a_key_or_repeat_it(string hex, string key, int value) =>
        Assert.Equal(new() { [key] = value }, model.FromHex<Dictionary<string, int>>(hex));

    /// <summary>
    /// An empty list has no items to write, so the reader must make one for the entry rather than
    /// leave null.
    /// </summary>
    [Fact]
    public void Empty_collections_in_a_dictionary_stay() =>
        Assert.Empty(model.FromHex<Dictionary<string, List<int>>>(model.ToHex(new Dictionary<string, List<int>> { ["a"] = [] }))["a"]);

    [Fact]
    public void Queries_are_written_as_lists() =>
        Assert.Equal([2, 3], model.FromHex<IEnumerable<int>>(model.ToHex(new[] { 1, 2 }.Select(static one => one + 1))));

    [Fact]
    public void Copies_only_what_can_change()
    {
        var (text, bytes) = ("a", new byte[] { 1 });
        Assert.Same(text, model.DeepClone(text));
        Assert.NotSame(bytes, model.DeepClone(bytes));
        Assert.Null(model.DeepClone(null));
    }

    [Fact]
    public void Tells_which_type_is_missing()
    {
        var e = Assert.Throws<InvalidOperationException>(() => model.ToHex(new RootValueTests()));
        Assert.Equal($"Type is not expected, and no contract can be inferred: {typeof(RootValueTests)}", e.Message);
        Assert.Throws<InvalidOperationException>(() => model.ToHex(new List<RootValueTests> { this }));
    }
}

public class ReferenceTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(ReferenceTests));

    /// <summary>
    /// Name is field 1 here and Level is field 1 in Hero. They don't clash, because a Hero's own
    /// members lie inside field 9.
    /// </summary>
    [ProtoContract, ProtoInclude(9, typeof(Hero))]
    public class Person
    {
        [ProtoMember(1)] public string? Name { get; set; }
        /// <summary>
        /// With AsReference an object that is met again is written as a number, which keeps its
        /// identity and lets cycles end.
        /// </summary>
        [ProtoMember(2, AsReference = true)] public Person? Master { get; set; }
        [ProtoMember(3, AsReference = true)] public List<Person> Friends { get; set; } = [];
        [ProtoMember(4)] public Sword? Sword { get; set; }
        [ProtoMember(5, DynamicType = true)] public object? Luck { get; set; }
    }

    [ProtoContract]
    public class Hero : Person
    {
        [ProtoMember(1)] public int Level { get; set; }
    }

    /// <summary>
    /// Makes references of members that don't ask for it themselves, such as Person.Sword.
    /// </summary>
    [ProtoContract(AsReferenceDefault = true)]
    public class Sword
    {
        [ProtoMember(1)] public string? Name { get; set; }
    }

    [ProtoContract]
    public class Wrong
    {
        [ProtoMember(1, AsReference = true)] public int Number { get; set; }
    }

    [Fact]
    public void What_several_mean_stays_one_object()
    {
        var sword = new Sword { Name = "听雨" };
        var pupil = new Hero { Name = "阿青", Level = 3, Sword = sword };
        var master = new Person { Name = "老关", Sword = sword, Friends = { pupil }, Luck = sword };
        // From here on the graph has cycles: the pupil points back to master and is his own
        // friend, and master is his own master. Written by value it would never end. The pupil
        // also stands twice in master's list.
        pupil.Master = master;
        pupil.Friends.Add(pupil);
        master.Friends.Add(pupil);
        master.Master = master;

        var read = (Person)model.DeepClone(master)!;
        var hero = Assert.IsType<Hero>(read.Friends[0]);
        Assert.Equal(("老关", "阿青", 3, "听雨"), (read.Name, hero.Name, hero.Level, read.Sword!.Name));
        Assert.Same(read, read.Master);
        Assert.Same(read, hero.Master);
        Assert.Same(hero, read.Friends[1]);
        Assert.Same(hero, Assert.Single(hero.Friends));
        Assert.Same(read.Sword, hero.Sword);
        Assert.Equal("听雨", Assert.IsType<Sword>(read.Luck).Name);
        // The next message knows nothing of this one.
        Assert.NotSame(read.Sword, ((Person)model.DeepClone(master)!).Sword);
    }

    [Theory]
    [InlineData("吉")]
    [InlineData(5)]
    [InlineData(true)]
    public void A_member_for_anything_takes_values_of_the_platform(object luck)
    {
        var read = (Person)model.DeepClone(new Person { Luck = luck, Friends = { new() { Luck = luck } } })!;
        Assert.Equal((luck, luck), (read.Luck, read.Friends[0].Luck));
    }

    [Fact]
    public void What_could_not_be_read_is_not_written() =>
        Assert.Throws<InvalidOperationException>(() => model.ToHex(new Person { Luck = new List<int> { 1 } }));

    [Fact]
    public void What_never_came_cannot_be_meant()
    {
        model.ToHex(new Person());
        // A friend with a number that nobody has, and one that has another type.
        Assert.Throws<ProtoException>(() => model.FromHex<Person>("1A020805"));
        // Field 4 is Sword, and 0800 points to number 0, the root, which is a Person.
        Assert.Throws<ProtoException>(() => model.FromHex<Person>("22020800"));
        Assert.Equal("AsReference cannot be used with value-types", Assert.Throws<InvalidOperationException>(() => model.ToHex(new Wrong { Number = 1 })).Message);
    }
}

public class MutatedMessageTests
{
    private readonly RuntimeTypeModel boosted = TypeModel.Create("mutated, with accessors");
    private readonly RuntimeTypeModel reflected = TypeModel.Create("mutated, by reflection");

    /// <summary>
    /// Only one of the two models gets accessors, before it is first used.
    /// </summary>
    public MutatedMessageTests() => new DefaultProtoBufBoost_AutoGen().Do(boosted.Booster);

    /// <summary>Accessors keep their boxes, and find the same members, whatever comes.</summary>
    [Fact]
    public void Are_read_alike_or_fail_as_damaged()
    {
        var random = new Random(1);
        var good = Convert.FromHexString(reflected.ToHex(Sample.Create()));
        var whole = 0;
        for (var i = 0; i < 2000; i++)
        {
            var bytes = Mutate(good, random);
            var read = Rewrite(boosted, bytes);
            // Null equals null here, so both models must also refuse the same messages.
            Assert.Equal(Rewrite(reflected, bytes), read);
            if (read is null)
                continue;
            whole++;
            // What was written from a changed message must be stable: read and written once more,
            // it gives the same bytes.
            Assert.Equal(read, Rewrite(boosted, Convert.FromHexString(read)));
        }
        // Guards the test itself: if nearly all messages survived, or nearly none, one of the two
        // outcomes would hardly be tested.
        Assert.InRange(whole, 200, 1800);
    }

    /// <summary>Its members lie across the ends of buffers, wherever these are.</summary>
    [Fact]
    public void A_long_message_is_read_alike_in_any_pieces()
    {
        var good = Convert.FromHexString(reflected.ToHex(Sample.Create()));
        // Messages laid end to end read as one, the later fields merged into the earlier. The
        // integer division gives as many whole copies as fit into 100,000 bytes.
        byte[] bytes = [.. Enumerable.Repeat(good, 100_000 / good.Length).SelectMany(static one => one)];
        var expected = Rewrite(reflected, bytes);
        Assert.NotNull(expected);
        Assert.Equal(expected, Rewrite(boosted, bytes));
        Assert.Equal(expected, boosted.ToHex(boosted.Deserialize(new Trickle(bytes), null, typeof(Sample))!));
    }

    /// <summary>
    /// Makes one to three changes, as the upper bound of Next is exclusive. The part is a copy of
    /// up to 29 bytes, cut short at the end of the list.
    /// </summary>
    private static byte[] Mutate(byte[] good, Random random)
    {
        var bytes = good.ToList();
        for (var left = random.Next(1, 4); left > 0; left--)
        {
            var place = random.Next(bytes.Count);
            var part = bytes.GetRange(place, Math.Min(bytes.Count - place, random.Next(1, 30)));
            switch (random.Next(4))
            {
                case 0:
                    bytes[place] ^= (byte)(1 << random.Next(8));
                    break;
                case 1:
                    bytes[place] = (byte)random.Next(256);
                    break;
                case 2:
                    bytes.InsertRange(place, part);
                    break;
                default:
                    // Leaves at least one byte, because the next round picks a place and indexes
                    // it. With a single byte left, nothing is removed.
                    bytes.RemoveRange(place, Math.Min(part.Count, bytes.Count - 1));
                    break;
            }
        }
        return [.. bytes];
    }

    /// <returns>Null for a damaged message.</returns>
    private static string? Rewrite(RuntimeTypeModel model, byte[] bytes)
    {
        // The filter below says what counts as damage. Another exception passes through and fails
        // the test, so a crash can't pass for a refusal.
        try
        {
            return model.ToHex(model.Deserialize(new MemoryStream(bytes), null, typeof(Sample))!);
        }
        catch (Exception e) when (e.Data.Contains("protoSource") || e is UriFormatException
            || e.Message.EndsWith("full collection", StringComparison.Ordinal))
        {
            return null;
        }
    }
}

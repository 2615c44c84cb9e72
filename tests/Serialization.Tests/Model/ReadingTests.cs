/*
 * Covers what reading does with a message that differs from what the model would write, or that
 * meets an object already holding values. Most tests feed hand-made hex to FromHex, some together
 * with an existing object to fill, and then check values, identity or the exception. The contracts
 * at the end each carry one feature under test, such as overwriting, preallocated collections or
 * the keeping of unknown fields.
 */
namespace Serialization.Tests.Model;

public class ReadingTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(ReadingTests));

    /// <summary>
    /// In the third row A comes twice and the later 1 replaces the 9. The fourth mixes in the
    /// unknown fields 4 to 7 as varint, bytes, group and fixed 32 bits, which must be skipped by
    /// their own lengths.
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
        // Shares one list between two members, so that clearing it in place for OverwriteList
        // would show up in Numbers.
        there.Replaced = numbers;

        var read = model.FromHex("0A 04 5202 0809  10 02  18 02  22 01 02  2A 05 0A0161 1002  30 05", there);

        Assert.Same(there, read);
        Assert.Same(cat, read.Animal);
        // The message brings Lives but no Name, so the old name must survive in the same cat.
        Assert.Equal(("a", 9), (cat.Name, cat.Lives));
        Assert.Same(numbers, read.Numbers);
        Assert.Equal([1, 2], numbers);
        // An array can't grow, so Array and Bytes are compared by content and not by identity.
        Assert.Equal([1, 2], read.Array!);
        Assert.Equal([1, 2], read.Bytes!);
        Assert.Same(counts, read.Counts);
        // The entry for a is replaced, and b, which the message doesn't mention, stays.
        Assert.Equal(new() { ["a"] = 2, ["b"] = 1 }, counts);
        Assert.Equal([5], read.Replaced!);
    }

    /// <summary>Other writers put the fields of the base first.</summary>
    [Fact]
    public void Learns_late_which_type_an_object_has()
    {
        // Name arrives before field 10 tells that the animal is a Cat, and the inner field 10 that
        // it is a Kitten. The name already read must be carried over.
        var kitten = Assert.IsType<Kitten>(model.FromHex<Animal>("0A0161  52 06 0809 52020805"));
        Assert.Equal(("a", 9, 5), (kitten.Name, kitten.Lives, kitten.Weeks));
    }

    /// <summary>
    /// Fields 10 and 11 lead to different derived types, and one object can't be both, whether or
    /// not a base field came first.
    /// </summary>
    [Theory]
    [InlineData("52 00  5A 00")]
    [InlineData("0A0161  5A 00  52 00")]
    public void Refuses_an_object_of_two_types(string hex) =>
        Assert.Throws<ProtoException>(() => model.FromHex<Animal>(hex));

    [Fact]
    public void Fills_what_the_application_made()
    {
        var filled = model.FromHex<Full>("08 01  08 02  10 01  10 02");
        // The array of three is filled from its start and keeps its length, whereas the list is
        // appended to behind the 7.
        Assert.Equal([1, 2, 0], filled.Array!);
        Assert.Equal([7, 1, 2], filled.List);

        // The fourth item has no place in an array of three.
        Assert.Throws<IndexOutOfRangeException>(() => model.FromHex<Full>("08 01  08 02  08 03  08 04"));
        Assert.Contains("KXFullArray没有创建", Assert.Throws<Exception>(() => model.FromHex("08 01", new Full { Array = null })).Message);
    }

    [Fact]
    public void Keeps_unknown_fields_for_those_who_want()
    {
        // Fields 2 to 6, one for each of varint, bytes, fixed 32 bits, fixed 64 bits and group.
        const string unknown = "1001" + "1A0161" + "25 01000000" + "29 0200000000000000" + "33 0801 34";
        var message = model.FromHex<Extended>("0801" + unknown);
        message.Number = 2;
        // The known field shows the new value, and the unknown bytes follow as they came.
        Assert.Equal(("0802" + unknown).Replace(" ", "", StringComparison.Ordinal), model.ToHex(message));
    }

    [Fact]
    public void An_array_may_hold_one_of_a_derived_type()
    {
        // The array is a Cat[] behind a member declared as Animal[]. Its item must still be
        // written with the field of the derived type, or no Cat would come back.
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
        private readonly BufferExtension others = new();
        [ProtoMember(1)] public int Number;

        /// <summary>
        /// Returns the same store for reading and writing, whatever is asked; that is how the
        /// unknown bytes reach the output.
        /// </summary>
        public IExtension GetExtensionObject(bool createIfMissing) => others;
    }
}

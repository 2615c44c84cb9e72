/*
 * Defines a message that goes through scalars, nullables, nested messages, collections and maps,
 * with the enums, structs and class family it needs. Sample.Create fills it with values that are
 * easily lost or changed on the way, such as zeros, empty texts, extremes and nested empty
 * messages. The numbers in the attributes identify the members in the written bytes, so changing
 * one changes the message.
 */
using System.Collections.ObjectModel;

namespace Serialization.Messages;

/// <summary>A message with a member of every kind.</summary>
[ProtoContract]
public sealed class Sample
{
    [ProtoMember(1)] public bool Bool;
    [ProtoMember(2)] public sbyte SByte;
    [ProtoMember(3)] public byte Byte;
    [ProtoMember(4)] public short Short;
    [ProtoMember(5)] public ushort UShort;
    [ProtoMember(6)] public char Char;
    [ProtoMember(7)] public int Int;
    [ProtoMember(8)] public uint UInt;
    [ProtoMember(9)] public long Long { get; set; }
    /// <summary>
    /// The private setter can be used by Create, which is inside the class, but not by code outside
    /// it.
    /// </summary>
    [ProtoMember(10)] public ulong ULong { get; private set; }
    [ProtoMember(11)] public float Float;
    [ProtoMember(12)] public double Double { get; set; }
    [ProtoMember(13)] public decimal Decimal;
    [ProtoMember(14)] public string? Text;
    /// <summary>
    /// ZigZag maps small negative numbers to small positive ones: the -2 of Create is written as 3
    /// and takes one byte, where the plain -1 of Int takes ten.
    /// </summary>
    [ProtoMember(15, DataFormat = DataFormat.ZigZag)] public int ZigZag;
    [ProtoMember(16, DataFormat = DataFormat.FixedSize)] public long Fixed;
    /// <summary>
    /// Zero and null differ here. Create uses 0, which must not come back as null.
    /// </summary>
    [ProtoMember(17)] public int? Maybe;
    [ProtoMember(18)] public Weather Enum { get; set; }
    [ProtoMember(19)] public Sides Flags;
    [ProtoMember(20)] public DateTime Date;
    [ProtoMember(21, DataFormat = DataFormat.WellKnown)] public TimeSpan Time;
    [ProtoMember(22)] public Guid Guid;
    [ProtoMember(23)] public Uri? Uri;
    [ProtoMember(24)] public byte[]? Bytes;
    [ProtoMember(30)] public Place Place;
    [ProtoMember(31)] public Animal? Animal;
    [ProtoMember(32)] public Sample? Inner { get; set; }
    [ProtoMember(33)] public KeyValuePair<string, int> Pair;
    [ProtoMember(34)] public (int Number, string Text) Tuple;
    [ProtoMember(40)] public List<int>? Ints;
    [ProtoMember(41, IsPacked = true)] public float[]? PackedFloats;
    [ProtoMember(42, IsPacked = true, DataFormat = DataFormat.ZigZag)] public List<long>? PackedLongs { get; set; }
    [ProtoMember(43)] public string[]? Texts;
    [ProtoMember(44)] public List<Place>? Places;
    [ProtoMember(45)] public Place[]? PlaceArray;
    /// <summary>
    /// Without a setter the list can't be replaced, so a reader has to add to the one that is
    /// there.
    /// </summary>
    [ProtoMember(46)] public List<Animal> Animals { get; } = [];
    [ProtoMember(47)] public HashSet<string>? Set;
    /// <summary>
    /// An interface can't be created, so a reader has to choose a list type itself.
    /// </summary>
    [ProtoMember(48)] public IReadOnlyList<Weather>? Enums;
    [ProtoMember(49)] public Collection<Guid>? Guids;
    [ProtoMember(50)] public Dictionary<string, int>? Counts;
    [ProtoMember(51)] public IDictionary<int, Animal>? Animals2;
    [ProtoMember(52)] public SortedDictionary<Weather, string>? Names;
    [ProtoMember(53)] public Dictionary<string, List<int>>? Groups;
    [ProtoMember(54)] public byte[][]? Blobs;
    [ProtoMember(55)] public List<int?>? Maybes;
    /// <summary>
    /// Create keeps the length of 3 and puts a zero in the middle, so a skipped zero would show as
    /// a shift or a gap.
    /// </summary>
    [ProtoMember(56), KXFullCollection] public int[] Full = new int[3];
    [ProtoMember(57), KXFullCollection] public readonly List<Place> FullPlaces = [];

    /// <summary>
    /// The -12.50m has a trailing zero that belongs to its scale, 1L &lt;&lt; 40 doesn't fit 32
    /// bits, and Left | Right is 1 | 2 = 3. Inner holds another empty Sample, which must stay an
    /// empty message and not turn into null. Places has an empty struct between two filled ones, so
    /// dropping it would change the count.
    /// </summary>
    public static Sample Create() => new()
    {
        Bool = true, SByte = -5, Byte = 250, Short = -300, UShort = 60000, Char = '青', Int = -1, UInt = uint.MaxValue,
        Long = long.MinValue, ULong = ulong.MaxValue, Float = -0.5f, Double = 1e300, Decimal = -12.50m, Text = "岚谷",
        ZigZag = -2, Fixed = -3, Maybe = 0, Enum = Weather.Rain, Flags = Sides.Left | Sides.Right,
        Date = new(2024, 2, 29, 12, 30, 15), Time = TimeSpan.FromMilliseconds(1500), Guid = new("0f8fad5b-d9cb-469f-a165-70867728950e"),
        Uri = new("https://example.org/a?b=c"), Bytes = [1, 2, 3],
        Place = new() { X = 1.5f, Cell = new() { Column = 3, Row = -4 }, Name = "桥" },
        Animal = new Cat { Name = "咪", Lives = 9 },
        Inner = new() { Int = 7, Inner = new() },
        Pair = new("键", 0), Tuple = (0, "二"),
        Ints = [0, 1, -1], PackedFloats = [0, 1.5f], PackedLongs = [-1, 0, 1L << 40], Texts = ["", "一"],
        Places = [new() { X = 1 }, new(), new() { Name = "村" }], PlaceArray = [new() { Cell = new() { Row = 1 } }],
        Animals = { new Kitten { Name = "小", Lives = 9, Weeks = 5 }, new() { Name = "兽" }, new Dog() },
        Set = ["甲", "乙"], Enums = [Weather.Sun, Weather.Rain], Guids = [Guid.Empty, new("0f8fad5b-d9cb-469f-a165-70867728950e")],
        Counts = new() { ["零"] = 0, [""] = 1 }, Animals2 = new Dictionary<int, Animal> { [0] = new Dog { Name = "汪" } },
        Names = new() { [Weather.Sun] = "", [Weather.Rain] = "雨" }, Groups = new() { ["组"] = [1, 2] },
        Blobs = [[1], [2, 3]], Maybes = [0, 5], Full = [4, 0, 6], FullPlaces = { new() { X = 2 } },
    };
}

/// <summary>
/// The values leave a gap, so a position in the list can't be mistaken for a value.
/// </summary>
public enum Weather { Sun, Rain = 5 }

/// <summary>
/// The implied values are 0, 1 and 2, which combine cleanly. A fourth name needs an explicit 4,
/// since the implied 3 would equal Left | Right.
/// </summary>
[Flags]
public enum Sides : byte { None, Left, Right }

[ProtoContract]
public struct Cell
{
    [ProtoMember(1)] public int Column;
    [ProtoMember(2)] public int Row { get; set; }
}

[ProtoContract]
public struct Place
{
    [ProtoMember(1)] public float X;
    [ProtoMember(2)] public Cell Cell;
    [ProtoMember(3)] public string? Name { get; set; }
}

/// <summary>
/// The numbers of ProtoInclude share one space with the members of the same class, so a new member
/// here can't take 10 or 11. Each level of the family counts for itself, which is why Name, Lives
/// and Weeks can all be 1.
/// </summary>
[ProtoContract]
[ProtoInclude(10, typeof(Cat))]
[ProtoInclude(11, typeof(Dog))]
public class Animal
{
    [ProtoMember(1)] public string? Name;
}

[ProtoContract]
[ProtoInclude(10, typeof(Kitten))]
public class Cat : Animal
{
    [ProtoMember(1)] public int Lives;
}

[ProtoContract]
public sealed class Kitten : Cat
{
    [ProtoMember(1)] public int Weeks { get; set; }
}

/// <summary>
/// Has no members of its own, so an empty Dog tells whether the type itself survives.
/// </summary>
[ProtoContract]
public sealed class Dog : Animal;

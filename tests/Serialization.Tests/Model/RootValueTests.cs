/*
 * Covers values handed to the model directly instead of as members of a contract. Simple values
 * and collections are wrapped as field 1 of a message, while a Cell or a KeyValuePair is a message
 * already and writes its own fields. The main theory writes each value, reads its bytes back as
 * the same type and clones it; the other tests cover incomplete entries, lazy queries, copying and
 * types without a contract.
 */
namespace Serialization.Tests.Model;

public class RootValueTests
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(RootValueTests));

    /// <summary>
    /// A 0 at the root is written, though a plain member of 0 would not be. An empty list gives no
    /// bytes, and no bytes must read as an empty list, not as null. In the nested dictionary, field
    /// 2 of the outer entry holds the inner entry: 3 bytes of key and 4 of value make the length
    /// 07.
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
        // Equivalent compares contents and not types, so the type is checked on its own.
        Assert.IsType(value.GetType(), read);
        Assert.Equivalent(value, read, strict: true);
        Assert.Equivalent(value, model.DeepClone(value), strict: true);
    }

    /// <summary>
    /// A missing key reads as the empty string; when a key is repeated, the last value stays.
    /// </summary>
    [Theory]
    [InlineData("0A02 1005", "", 5)]                        // other writers leave out what is empty
    [InlineData("0A05 0A0161 1005  0A05 0A0161 1006", "a", 6)]
    public void Entries_may_lack_a_key_or_repeat_it(string hex, string key, int value) =>
        Assert.Equal(new() { [key] = value }, model.FromHex<Dictionary<string, int>>(hex));

    /// <summary>
    /// The key a must come back with an empty list, not with null, and its entry must not vanish.
    /// </summary>
    [Fact]
    public void Empty_collections_in_a_dictionary_stay() =>
        Assert.Empty(model.FromHex<Dictionary<string, List<int>>>(model.ToHex(new Dictionary<string, List<int>> { ["a"] = [] }))["a"]);

    /// <summary>
    /// The iterator that Select returns has no contract; it is written by its items, 2 and 3.
    /// </summary>
    [Fact]
    public void Queries_are_written_as_lists() =>
        Assert.Equal([2, 3], model.FromHex<IEnumerable<int>>(model.ToHex(new[] { 1, 2 }.Select(static one => one + 1))));

    [Fact]
    public void Copies_only_what_can_change()
    {
        var (text, bytes) = ("a", new byte[] { 1 });
        // A string can't change, so the clone may be the same object; an array needs a copy.
        Assert.Same(text, model.DeepClone(text));
        Assert.NotSame(bytes, model.DeepClone(bytes));
        Assert.Null(model.DeepClone(null));
    }

    [Fact]
    public void Tells_which_type_is_missing()
    {
        // The test class serves as a type without any mark. Within a list it has to be refused
        // too.
        var e = Assert.Throws<InvalidOperationException>(() => model.ToHex(new RootValueTests()));
        Assert.Equal($"Type is not expected, and no contract can be inferred: {typeof(RootValueTests)}", e.Message);
        Assert.Throws<InvalidOperationException>(() => model.ToHex(new List<RootValueTests> { this }));
    }
}

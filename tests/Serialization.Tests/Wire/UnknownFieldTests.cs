/*
 * Checks that fields a reader doesn't know can be stored in an extension object and written out
 * again byte for byte, or skipped. AppendExtensionData on the reader's side fills the Keeper, and
 * its namesake on the writer's side empties nothing but copies the stored bytes to the output.
 */
namespace Serialization.Tests.Wire;

public class UnknownFieldTests
{
    private sealed class Keeper : IExtensible
    {
        public readonly BufferExtension Extension = new();
        public IExtension GetExtensionObject(bool createIfMissing) => Extension;
    }

    private readonly WireModel model = new();

    [Theory]
    [InlineData("08FEFFFFFFFFFFFFFFFF01")]      // a number of each layout, a text
    [InlineData("0D01020304")]
    [InlineData("090102030405060708")]
    [InlineData("BA3E03414243")]
    [InlineData("0B0801130D010203041412024142" + "0C")] // a group in a group
    public void Are_written_again_as_they_came(string field)
    {
        var keeper = new Keeper();
        // The field comes twice, so the second must be stored behind the first without harming it.
        model.Read(field + field, reader =>
        {
            while (reader.ReadFieldHeader() > 0)
                reader.AppendExtensionData(keeper);
            return 0;
        });
        Assert.Equal(field + field, model.Write(writer => ProtoWriter.AppendExtensionData(keeper, writer)));
        model.Read(field + field, reader =>
        {
            while (reader.ReadFieldHeader() > 0)
                reader.SkipField();
            return 0;
        });
    }

    [Fact]
    public void Are_kept_only_whole()
    {
        // The text claims five bytes and has one; the half field must leave no trace in the store.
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

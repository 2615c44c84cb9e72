/*
 * Checks which numbers the protobuf model gives to types and members, since stored files stay
 * readable only while these stay the same. Types supplies a short ordered list to which a test can
 * append, and the context builds its model from it. Other tests make a rebuild or a read fail and
 * then use the same tools again.
 */
using System.Xml.Serialization;
using ConfigTableTests.Rows;

namespace ConfigTableTests;

public class ModelTests
{
    [Fact]
    public void Numbers_follow_from_the_list_of_types()
    {
        // 0A12 is field 1 with 18 bytes after it. Drop comes first in the list but is no bean, so
        // HeroRow gets subtype 1; note, marked KXNoProtoMember, takes neither bytes nor a number.
        var row = new HeroRow { id = "a", hp = 0, Title = "t", note = "not stored", tags = ["x"], drops = [new() { key = "k" }] };

        // Of the base: subtype 1. Of the row: id 1, hp 2 although it is zero, tags 3, drops 4, Title 5.
        Assert.Equal(
            "0A12" + "0A0161" + "1000" + "1A0178" + "2205" + "0A016B" + "1000" + "2A0174",
            Convert.ToHexString(TestTables.NewContext(new Types(disableHotFix: true)).PBTools.Serialize(row)));
    }

    [Fact]
    public void New_types_at_the_end_of_the_list_leave_old_files_readable()
    {
        var old = TestTables.NewContext(new Types(disableHotFix: true)).PBTools.Serialize(new HeroRow { id = "a", hp = 7 });

        // Later goes behind HeroRow, which thereby keeps subtype 1.
        var read = TestTables.NewContext(new Types(disableHotFix: true, typeof(Later))).PBTools.Deserialize<BaseBean>(old);

        Assert.Equal(("a", 7), (Assert.IsType<HeroRow>(read).id, ((HeroRow)read).hp));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Hot_fixes_are_stored_only_if_the_program_wants_them(bool disableHotFix)
    {
        var tools = TestTables.NewContext(new Types(disableHotFix)).PBTools;

        var read = tools.DeepCloneAsCT(new HeroRow { KXFrameWork_IsHotFix = true, KXFrameWork_ClearFields = "hp" })!;

        // The clone passes through the serializer, so members left out of the model come back with
        // their defaults.
        Assert.Equal((!disableHotFix, disableHotFix ? null : "hp"), (read.KXFrameWork_IsHotFix, read.KXFrameWork_ClearFields));
    }

    [Fact]
    public void A_failed_build_leaves_the_old_model()
    {
        var tools = TestTables.NewContext().PBTools;
        var bytes = tools.Serialize(new HeroRow { id = "a" });

        // A failed Reset must not replace the model that reads these bytes.
        Assert.ThrowsAny<Exception>(() => tools.Reset([typeof(HeroRow), typeof(int)], disableHotFix: true));

        Assert.Equal("a", tools.Deserialize<BaseBean>(bytes)!.PK);
    }

    [Fact]
    public void Damaged_dictionaries_fail_and_leave_the_tools_usable()
    {
        var tools = TestTables.NewContext().PBTools;
        var bytes = tools.Serialize(new Dictionary<string, Dictionary<string, BaseBean>>
        {
            ["hero"] = new() { ["a"] = new HeroRow { id = "a" } },
        });

        // The read breaks off midway, and the same tools must then read the whole bytes.
        Assert.Equal("反序列化配置表异常。", Assert.Throws<Exception>(() => tools.DeserializeBeanDictVerbose(bytes[..^3])).Message);

        Assert.Equal("a", tools.DeserializeBeanDictVerbose(bytes)["hero"]["a"].PK);
    }

    private sealed class Types(bool disableHotFix, params Type[] more) : IKnowCTProtobufTypes
    {
        private readonly List<Type> all = [typeof(Drop), typeof(HeroRow), .. more];

        public bool DisableBeanHotFix => disableHotFix;
        public IEnumerable<Type> GetBaseBeanAllTypesStrictlyOrdered() => all;
        public List<Type> GetBaseBeanAllTypesStrictlyOrderedNew() => all;
    }

    public sealed class Later : BaseBean
    {
        [XmlAttribute] public string? id;
        public override string PK => id!;
    }
}

namespace Rpc.Tests.Calls;

public class MethodPackerTests
{
    static MethodPackerTests()
    {
        Solo<INJson, NJsonImpl>.Bind();
        Solo<IYamlTool, YamlToolImpl>.Bind();
    }

    [Fact]
    public void The_self_tests_pass()
    {
        MethodPacker.YamlSelfTest();
        DorrinContext.Default.SelfTest();
    }

    [Fact]
    public void Calls_are_recorded_read_and_sent_again()
    {
        using var record = new StringWriter();
        var config = CallInfoReadableConfig.SWInArrayOnly(record);
        var first = MethodPacker.Void.Serialize<string, int, string?>("Play.Draw", "千山鸟飞绝", 7, null, ["token"], config, "default");
        var second = MethodPacker.Expect<string>.Serialize("Play.Name", [], config, null);

        var calls = YamlTool.FromYaml<CallInfoReadable[]>(record.ToString())!;
        Assert.Equal(first, MethodPacker.Pack(calls[0], DorrinContext.Default));
        Assert.Equal(second, MethodPacker.Pack(calls[1], DorrinContext.Default));

        var read = MethodPacker.UnPack(null, first);
        Assert.Equal(["System.String", "\"千山鸟飞绝\"", "System.Int32", "7"], read.TypeArgPairs![..4]);
        Assert.Equal(["System.String", "\"token\""], read.TypeMemberPairs![..2]);
        Assert.Equal(("Play.Draw", "System.Void", null), (read.Method, read.RetType, read.Tolvar));
        Assert.Equal("解开Method包失败：[VersionError] ", Assert.Throws<Exception>(() => MethodPacker.UnPack(null, new byte[] { 1, 5 })).Message);
    }
}

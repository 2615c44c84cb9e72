/*
 * Checks the status texts and counters that report how the serializer works, and the switches
 * behind them. MWPBConfig is shared by the whole process, so the class joins the Switches
 * collection, whose tests don't run at the same time, and puts the defaults back in Dispose.
 * RunStatus holds the counters and watches of one user; the tests turn these on, do some work and
 * look for the result in Info.
 */
namespace Serialization.Tests.Model;

[Collection(nameof(Switches))]
public sealed class RunStatusTests : IDisposable
{
    /// <summary>
    /// Runs after each test, as xUnit creates a new instance of the class for every one.
    /// </summary>
    public void Dispose() => MWPBConfig.ResetToDefault();

    [Fact]
    public void Lists_the_techniques_in_use()
    {
        MWPBConfig.ResetToOrginal();
        Assert.Equal("快创建× 快赋值× 快取值× SER索引× 手工封× 快判独× 禁串库× 快值型× 填入预分配集合× 聪明集合× 新数值包装× 新结构包装× 字符数组池×",
            MWPBConfig.Info);
        MWPBConfig.ResetToDefault();
        Assert.Equal("快创建√ 快赋值√ 快取值√ SER索引√ 手工封√ 快判独√ 禁串库√ 快值型√ 填入预分配集合√ 聪明集合√ 新数值包装√ 新结构包装√ 字符数组池√",
            MWPBConfig.Info);
    }

    [Fact]
    public void Tells_how_texts_are_read()
    {
        // Must be set before the call below, which picks the encoding by it.
        MWPBConfig.ForceDecodeRawBySys = true;
        var status = new RunStatus();
        status.TryUseRawStringEncoding();
        Assert.Equal((EncodingType.UTF16, "UTF16★", "快编码✓"), (status.LastEC, status.StrDeSer.Info, status.StrSer.Info));
        MWPBConfig.ForceDecodeRawBySys = false;
        // The same status now changes to RAW, so the switch counts at the time of the call and not
        // when the status was created.
        status.TryUseRawStringForDeSer();
        Assert.Equal((EncodingType.RAW, "快编码✓"), (status.LastEC, status.StrDeSer.Info));
    }

    [Fact]
    public void Interns_texts_once_allowed()
    {
        MWPBConfig.DisableInternStrings = false;
        // Both fields hold AB. Each read makes its own string unless texts are interned, so
        // sameness proves the pool was used. The header has to be read before its text.
        var (first, second) = new WireModel().Read("0A0241420A024142", reader =>
            (reader.ReadFieldHeader() > 0 ? reader.ReadString() : "", reader.ReadFieldHeader() > 0 ? reader.ReadString() : ""));
        Assert.Same(first, second);
    }

    [Fact]
    public void Counts_what_reflection_made()
    {
        var status = new RunStatus { EnableActivatorCountDict = true, EnableSW = true };
        Assert.Contains("无计时√", new RunStatus().Info);
        Assert.Contains("无创建√", status.Info);
        ActivatorG.Create(status, typeof(Version));
        ActivatorG.Create(status, typeof(Version));
        // An array isn't counted yet, which is why the record below shows 2.
        ActivatorG.Create(status, typeof(int), 3);
        Assert.Contains("缺省创建数目 [2]. 详细记录\r\n00000002 System.Version", status.Info);
        Assert.NotEqual(0, status.CreateNewSW.ElapsedTS);

        status.IncludeArrayCreate = true;
        Assert.Equal(3, ActivatorG.Create(status, typeof(int), 3).Length);
        // Two versions and the one array made after IncludeArrayCreate was set.
        Assert.Equal(3, status.ActivatorCount);
    }

    [Fact]
    public void Times_while_the_watches_are_on()
    {
        var model = new WireModel();
        model.RunStatus.EnableSW = true;
        Assert.Equal("AB", model.ReadField("0A024142", reader => reader.ReadString()));
        Assert.Equal(150, model.ReadField("089601", reader => reader.ReadInt32()));
        // Tag 0D announces four fixed bytes, which ReadInt32 takes as well as a varint.
        Assert.Equal(5, model.ReadField("0D05000000", reader => reader.ReadInt32()));
        Assert.StartsWith("RunStatus#0 UTF8 静态码√ 计时信息 UINT [", model.RunStatus.Info);
    }
}

/*
 * Drives the converter that turns workbooks into XML, from a bare list of pairs up to whole
 * projects in two folder layouts. Each test gets its own DesignFolder, since xUnit makes a new
 * instance per test and disposes it afterwards. Books writes workbooks and their one reg file,
 * Pairs names what to convert, and Run hands both to a ConvertorG whose messages land in lines.
 * The later tests go through the front ends instead, which read their pairs from an index or from
 * the reg files themselves.
 */
using MLib.Files;

namespace ConfigTable.Tools.Tests;

public sealed class ConverterTests : IDisposable
{
    /// <summary>
    /// The bean name has to match the sheet name "a" that Books writes, and fromCol its only
    /// heading.
    /// </summary>
    private const string reg = """<bean name="a"><variable name="v" fromCol="v"/></bean>""";

    private readonly DesignFolder folder = new();
    private readonly List<string> lines = [];

    public void Dispose() => folder.Dispose();

    private ConvertorG Converter() => new(new(), Tell, Tell, e => Tell(e.Message));

    private void Tell(string line)
    {
        // Conversions may report from several threads at once, and List is not made for concurrent
        // writers. The tests read the list only after a run has returned.
        lock (lines)
            lines.Add(line);
    }

    private void Books(params string[] names)
    {
        // Each workbook holds its own name as its single value. A name such as "sub/b" puts the
        // workbook into a subfolder.
        foreach (var name in names)
            folder.Workbook(name + ".xlsx", ("a", [["v"], [name]]));
        folder.RegFile("a.xml", reg);
    }

    /// <summary>
    /// Nothing is looked up on disk here, so a test can name a workbook that Books never wrote and
    /// so provoke a failure.
    /// </summary>
    private static List<ConvertPair> Pairs(params string[] names) =>
        [.. names.Select(static name => new ConvertPair { Reg = "a.xml", From = name + ".xlsx" })];

    private ConvertorG.ReturnType Run(ConvertorG converter, List<ConvertPair>? pairs, CancellationToken token = default, Action? onDirty = null) =>
        converter.Convert(folder.Reg, folder.Excel, folder.Xml, false, token, onDirty, null, pairs);

    [Fact]
    public void Converts_many_at_once_then_only_what_is_new()
    {
        Books("a", "b", "c");
        using var converter = Converter();
        Assert.Equal(ConvertorG.ReturnType.NORMAL, Run(converter, Pairs("a", "b", "c")));
        // The counters belong to one run: after the second run below the successes are back at 0,
        // not still 3.
        Assert.Equal((3, 0, 0, 1f), (converter.SuccessFileCount, converter.SkippedFileCount, converter.FaultFileCount, converter.Progress));
        // Only the start is compared, because the highest concurrency reached can differ from run
        // to run.
        Assert.StartsWith("✓任务正常结束，总共 [3] 个：成功[3]个，最大并发[", converter.CurrentStatus);

        // The times of a file that nobody converts any more are forgotten.
        Assert.Equal(ConvertorG.ReturnType.NORMAL, Run(converter, Pairs("a", "b")));
        // Both workbooks are unchanged since the first run, so they are skipped.
        Assert.Equal((0, 2), (converter.SuccessFileCount, converter.SkippedFileCount));
        // Three files are kept per workbook: 9 after the first run, less the 3 of "c", leaves 6
        // for "a" and "b".
        Assert.Equal(6, folder.Xml.Sub("_ts").GetTopFiles().Length);
        Assert.Contains(lines, static line => line.StartsWithG("删除Debug目录下的 [3] 个垃圾文件。"));
    }

    [Fact]
    public void A_file_that_fails_ends_the_run_or_is_counted()
    {
        Books("a", "c");
        using var converter = Converter();
        // With one worker the pairs are taken in order, which makes the counts below predictable:
        // "a" is done before "b" fails, and "c" is not begun.
        converter.MaxDegreeOfParallelism = 1;
        // Books wrote no "b.xlsx", so that pair fails and by default ends the run.
        Assert.Equal(ConvertorG.ReturnType.EXCEPTION, Run(converter, Pairs("a", "b", "c")));
        // The outer exception is a wrapper; the one inside names the workbook.
        Assert.Contains("b.xlsx", converter.TheException!.InnerException!.Message);
        // From here on a failure is only counted, and the run still returns NORMAL.
        converter.StopAllOnSingleFileException = false;
        Assert.Equal(ConvertorG.ReturnType.NORMAL, Run(converter, Pairs("a", "b", "c")));
        // "a" was converted by the first run and is skipped, "b" fails again, and "c" is converted
        // now: 1 + 1 + 1 = 3.
        Assert.Contains("总共 [3] 个：成功[1]个，跳过[ 1 ]个，失败[ 1] 个，错误信息[ 1 ]条，最大并发[1]，", converter.CurrentStatus);
    }

    [Fact]
    public void A_run_can_be_cancelled_and_another_has_to_wait()
    {
        Books("a", "b");
        using var converter = Converter();
        // With more workers "b" could already be under way when the token is cancelled.
        converter.MaxDegreeOfParallelism = 1;
        using var cancel = new CancellationTokenSource();
        ConvertorG.ReturnType? second = null;
        Assert.Equal(ConvertorG.ReturnType.CANCELED, Run(converter, Pairs("a", "b"), cancel.Token, () =>
        {
            // This callback runs inside the first conversion, so the converter is certainly
            // occupied. The ??= makes the nested attempt only once, and that attempt gets no
            // callback, so it can't recurse.
            second ??= Run(converter, Pairs("a"));
            // Waiting for the first success lets "a" finish, so that the cancellation falls
            // between "a" and "b".
            if (converter.SuccessFileCount == 1)
                cancel.Cancel();
        }));
        Assert.Equal(ConvertorG.ReturnType.BUSY, second);
        Assert.False(folder.Xml.Sub("b.xml").Exists());
    }

    [Fact]
    public async Task The_front_end_runs_one_at_a_time_in_the_background()
    {
        Books("a");
        folder.Pairs(("a.xml", "a.xlsx"));
        var helper = new ConvertorHelperC { V2IndexFile = folder.Index };
        using var gate = new ManualResetEventSlim();
        // The first callback blocks on the gate, which holds the first run open for as long as the
        // test needs it.
        helper.Config(folder.Reg, folder.Excel, folder.Xml, _ => gate.Wait(), Tell, e => Tell(e.Message), -1);
        var first = helper.SafeCreate(false, CancellationToken.None);
        // The first run still waits at the gate, so a second one is refused rather than queued.
        await Assert.ThrowsAsync<ArgumentException>(() => helper.SafeCreate(false, CancellationToken.None));
        // The gate must open before the first task is awaited, or the test would hang. It stays
        // open for the calls that follow.
        gate.Set();
        Assert.True(await first);
        // The token is cancelled from the start. ThrowsAny also accepts derived types such as
        // TaskCanceledException.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => helper.SafeCreate(true, new(true)));
        File.Delete(folder.Excel.Sub("a.xlsx"));
        // With several processors it comes in an AggregateException.
        var failure = await Assert.ThrowsAnyAsync<Exception>(() => helper.SafeCreate(true, default));
        // ToString includes inner exceptions, so the text is found whether or not the failure
        // comes wrapped.
        Assert.Contains("XLS文件不存在", failure.ToString());
    }

    [Fact]
    public void A_project_with_an_index_is_checked_cleaned_and_converted()
    {
        Books("a", "sub/b");
        var orphan = folder.Xml.Sub("old.xml").WriteAllTextF("<root/>");
        // There is no index yet, which is an error here. The next attempt has an index, but it
        // names a workbook that doesn't exist.
        Assert.ThrowsAny<IOException>(() => GenDataToolV2.I.Do(folder.Reg, folder.Root, folder.Xml, false, false));
        folder.Pairs(("a.xml", "a.xlsx"), ("a.xml", "gone.xlsx"));
        Assert.ThrowsAny<IOException>(() => GenDataToolV2.I.Do(folder.Reg, folder.Root, folder.Xml, false, false));
        // Cleaning comes after the checks: two refused runs have left the orphan alone.
        Assert.True(orphan.Exists());

        folder.Pairs(("a.xml", "a.xlsx"), ("a.xml", "sub/b.xlsx"));
        GenDataToolV2.I.Do(folder.Reg, folder.Root, folder.Xml, false, false);
        // A folder separator becomes an underscore, so "sub/b.xlsx" gives "sub_b.xml". The orphan
        // is gone now that the run went through.
        Assert.Equal(["a.xml", "sub_b.xml"], folder.Xml.GetXMLFilesTopOnly().Select(static file => file.ShortName()).Order());
    }

    [Fact]
    public void A_project_whose_reg_files_name_workbooks_can_be_converted_and_upgraded()
    {
        var data = folder.Root.Sub("data");
        TestWorkbook.Write(data.Sub("excel/sub/a.xlsx"), ("a", [["v"], ["1"]]));
        // In this layout no index exists: the bean's own "from" attribute names the workbook, here
        // with a backslash.
        data.Sub("reg/a.xml").WriteAllText("""<bean from="sub\a.xlsx" name="a"><variable name="v" fromCol="v"/></bean>""");
        var orphan = folder.Root.Sub("_KXTemp/Scripts/old.xml").WriteAllTextF("<root/>");
        // The option spares XML files without a workbook; the next run, with null for options,
        // removes them.
        ConvertorHelperV1.Do(null, folder.Root, false, new() { KeepOrphanXML = true });
        Assert.True(orphan.Exists());
        ConvertorHelperV1.Do(null, folder.Root, false, null);
        Assert.False(orphan.Exists());
        Assert.Contains("v=\"1\"", folder.Root.Sub("_KXTemp/Scripts/sub_a.xml").ReadAllText());

        // The upgrade takes the "from" attribute out of the reg file and writes it, with a forward
        // slash, to both the index and the include list.
        ConvertorHelperC.UpgradeFromRegV1ToV2(data.Sub("reg"), folder.Reg, folder.Index, folder.Root.Sub("include.xml"));
        Assert.Equal("[sub/a.xlsx] @[a.xml]", Assert.Single(ConvertPair.Load(folder.Index)).ToString());
        Assert.Equal("sub/a.xlsx", Assert.Single(WorkInclude.Load(folder.Root.Sub("include.xml"))).File);
        Assert.Equal("""<bean name="a"><variable name="v" fromCol="v"/></bean>""", folder.Reg.Sub("a.xml").ReadAllText());
    }

    /// <summary>
    /// An empty name is refused, and so is the same workbook twice. The third case has two
    /// different workbooks that would both be written to "a_b.xml", because the slash turns into an
    /// underscore.
    /// </summary>
    [Theory]
    [InlineData("索引 [NA] 中存在空的元素", "a.xlsx", null)]
    [InlineData("索引 [NA] 中存在重复的XLS：[a.xlsx]", "a.xlsx", "a.xlsx")]
    [InlineData("索引 [NA] 中存在重复的XML：[a_b.xml]", "a/b.xlsx", "a_b.xlsx")]
    public void No_two_workbooks_become_the_same_file(string message, string first, string? second)
    {
        ConvertPair[] pairs = [new() { Reg = "r", From = first }, new() { Reg = "r", From = second }];
        // Throws wants exactly Exception; a derived type would fail the test.
        Assert.Equal(message, Assert.Throws<Exception>(() => ConvertorHelperC.CheckConvertPairs(pairs)).Message);
    }
}

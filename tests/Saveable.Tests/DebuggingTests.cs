using System.Collections;
using KXFrameWork.Common.Inner;
using KXFrameWork.SPojo.TestCase;

namespace SaveableTests;

/// <summary>What developers see of data that comes and goes.</summary>
[Collection(nameof(Alone))]
public sealed class DebuggingTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("saveable").FullName;

    public void Dispose()
    {
        _ = Saveable.DebugFacade.ArchiveLoaderConfiger.FullReleaseSpeed;
        Saveable.DebugFacade.DisableSubmitLog();
        Saveable.DebugFacade.SubmitRuntimeAction = null;
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_log_tells_what_was_loaded_and_submitted()
    {
        RunTimeDataDetailLog.Init(folder, enabled: true);
        var saved = Domains.Filled().Save();
        saved["SaveableTests.Elder:77"] = new Hashtable { ["_id"] = "77" };
        var sect = Domains.Server().LoadRoot(saved)!;
        Assert.Contains("SaveableTests.Elder : [1]", Read(RunTimeDataDetailLog.RuntimeDataSummaryFile));
        Assert.Contains("Rules: [ 不偷,  ]", Read(RunTimeDataDetailLog.RuntimeDataTreeFile));
        Assert.Contains(sect.Master!.SaveNameG!, Read(RunTimeDataDetailLog.GetFileInDataPath("newSeq.txt")));

        sect.Master.Friends[0].Strength = 55;
        sect.GenerateSubmit();
        Assert.Contains("Strength:55", Read(RunTimeDataDetailLog.RuntimeDataFile));
        // Below the way that leads there, and with the numbers of this domain.
        Assert.Matches(@"提交 \[1\][^\n]*\n.*Sect:1★\s+\t\S+ - \S+★(\s+\t\tFriends\[\] - \S+★)?\s+\t+\{Strength:55\}", Read(RunTimeDataDetailLog.SubmitLogFile));

        // A domain can be left out.
        sect.Domain.SubmitLogger.Disabled = true;
        sect.Level++;
        sect.GenerateSubmit();
        Assert.DoesNotContain("Level:", Read(RunTimeDataDetailLog.SubmitLogFile));

        var before = new FileInfo(RunTimeDataDetailLog.RuntimeDataFile).Length;
        using (Saveable.DebugFacade.ArchiveLoaderConfiger.FullReleaseSpeed)
            Domains.Server().LoadRoot(saved);
        Assert.Equal(before, new FileInfo(RunTimeDataDetailLog.RuntimeDataFile).Length);
        Assert.NotNull(Saveable.DebugFacade.ArchiveLoaderConfiger.ServerDataAfterLoad);
    }

    [Fact]
    public void Who_watches_a_submit_cannot_start_another()
    {
        var sect = Domains.Server().CreateRoot();
        Exception? refused = null;
        Saveable.DebugFacade.SubmitRuntimeAction = (_, _, _, _) => refused = Record.Exception(() => sect.GenerateSubmit());
        sect.GenerateSubmit();
        Assert.IsType<AppCodeBugException>(refused);
    }

    [Fact]
    public void Graphs_that_should_be_apart_are_found_out()
    {
        var sect = Domains.Filled();
        var stranger = new Disciple(sect.Domain);
        var file = Path.Combine(folder, "both.txt");
        Assert.Equal(0, Saveable.Facade.CheckOverlap("a", sect, "b", stranger, null, null, file, file, false));
        Assert.False(File.Exists(file));
        stranger.Friends.Add(sect.Master!);
        Assert.Equal(4, Saveable.Facade.CheckOverlap("a", sect, "b", stranger, null, null, file, file, false));
        Assert.Contains(sect.Master!.SaveNameG!, Read(file));
        Assert.Throws<Exception>(() => Saveable.Facade.CheckOverlap("a", sect, "b", sect.Master!, null, null, file, file, false));
    }

    [Fact]
    public void Loaded_data_proves_to_be_whole()
    {
        var sect = Saveable.Facade.LoadRootAndSelfTestFetchAllSaveables<Sect>(Domains.Filled().Save(), Domains.Context);
        Assert.Equal("米", Assert.Single(sect.Stock.Keys));
    }

    private static string Read(string file) => File.ReadAllText(file);
}

/// <summary>Texts that only people read.</summary>
public class ReadableTests
{
    [Theory]
    [InlineData("""{"b":1,"a":"x y","c":[2,1]}""", "{a:x y, b:1, c:[1, 2]}")]
    [InlineData("""{"a":1 "b":[,true,,null,]},""", "{a:1, b:[True, null]}")]
    [InlineData("""["x",{"b":],-2.5e1""", "[x, null]")]
    [InlineData("""{"中":"\u4e2d\x\n\ud83d\ude00"}""", "{中:中\n😀}")]
    [InlineData("[[1,2", "null")]
    public void Json_may_be_written_in_many_ways(string json, string expected) =>
        Assert.Equal(expected.Replace("True", "true"), QuillJSONG.jsonEncode(QuillJSONG.jsonDecode(json), sort: true));

    [Fact]
    public void What_is_no_value_is_an_error()
    {
        Assert.Null(QuillJSONG.jsonDecode("   :1"));
        Assert.False(QuillJSONG.lastDecodeSuccessful());
        Assert.Equal("   :1", QuillJSONG.getLastErrorSnippet());
        Assert.Null("[1]".hashtableFromJsonG());
        Assert.Equal([1.0], "[1]".arrayListFromJsonG()!);
        Assert.Null(QuillJSONG.jsonEncode(new Hashtable { ["a"] = new Version(1, 2) }, sort: true));
    }

    [Fact]
    public void A_log_leaves_the_data_as_it_is()
    {
        var list = new List<int> { 3, 1, 2 };
        Assert.Equal("[1, 2, 3]", list.toJsonG());
        Assert.Equal([3, 1, 2], list);
    }

    [Fact]
    public void Long_texts_get_lines()
    {
        var data = new Hashtable { ["Sect:1"] = new Hashtable { ["Name"] = new string('青', 150), ["Text"] = "{0}" }, ["Sect:2"] = new Hashtable() };
        var lines = data.toJsonG(sort: true)!.DecodeFromQuillJsonOutput(includeOrg: false).Split("\r\n");
        Assert.True(lines.Length > 2);
        Assert.Contains(lines, static one => one.Contains("Text:{0}"));
        Assert.Equal("{a:1 b}", "{\"a\":\"1\nb\"}".DecodeFromQuillJsonOutput(includeOrg: true));
        // Nothing that can be read.
        Assert.Equal("\\u12", "\\u12".Unquote());
    }

    [Fact]
    public void A_tree_of_objects_shows_what_changed_and_ends()
    {
        var sect = Domains.Filled();
        sect.ClearSubmit();
        sect.Master!.Teacher = sect.Disciples[0];
        var tree = sect.Dump();
        Assert.Contains("\t★Teacher - " + sect.Disciples[0].SaveNameG, tree);
        Assert.Contains("\n\tScores: [ 9223372036854775807, -1 ]", tree);
        Assert.DoesNotContain("★Name", tree);
    }
}

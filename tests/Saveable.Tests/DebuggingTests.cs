using System.Collections;
using KXFrameWork.SPojo.TestCase;

namespace KXFrameWork.SPojo.Tests;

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
        saved["KXFrameWork.SPojo.Tests.Elder:77"] = new Hashtable { ["_id"] = "77" };
        var sect = Domains.Server().LoadRoot(saved)!;
        Assert.Contains("KXFrameWork.SPojo.Tests.Elder : [1]", Read(RunTimeDataDetailLog.RuntimeDataSummaryFile));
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

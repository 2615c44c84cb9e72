using MLib.Files;

namespace KXFrameWork.ConfigTable;

public sealed partial class BeanHolderTrump
{
    public long AllBufSize => tables.Values.Sum(static one => one.AllBufSize);
    public long LoadedBufSize => tables.Values.Sum(static one => one.LoadedBufSize);
    public long SleepBufSize => AllBufSize - LoadedBufSize;

    /// <summary>How much of the file was asked for, up to 1.</summary>
    public double LoadedPercent => AllBufSize == 0 ? 1 : (double)LoadedBufSize / AllBufSize;

    /// <summary>How much of each type was asked for.</summary>
    public string LazyInfo => "加载率{0:P2}\r\n{1}".f(LoadedPercent, tables.Select(static one => "{0},{1},{2},{3},{4},{5:P2}".f(
        one.Key, one.Value.Loaded, one.Value.AllCount, one.Value.LoadedBufSize, one.Value.AllBufSize, one.Value.LoadedPercent)).JoinByCRLF());

    /// <summary>Writes where each row lies, and gives the file.</summary>
    public string DumpIndex() => PlatformAware.InTemp("PBIndexes.txt").WriteAllTextF(tables
        .SelectMany(static one => one.Value.Places
            .Select(place => (place.Key, Row: one.Value.GetRow(place.Value)))
            .Select(static row => "\t{0,10} {1,5} {2}".f(row.Row.Start, row.Row.Size, row.Key))
            .Prepend(one.Key.GetSourceName()))
        .JoinByCRLF());

    public void LoadAllDevOnly()
    {
        var watch = KXStopWatch.StartNew();
        foreach (var table in tables.Values)
            MakeAll(table, "LoadAll");
        ctc.PBTools.DumpInfoAndResetAllUsageInfo("BeanHolderTrump.Beans 全部加载完成 {0:N3}秒".f(watch.Seconds));
        ReleaseTempBuffers();
    }

    /// <summary>Forgets the rows; the next read makes others.</summary>
    public void UnloadAllDevOnly()
    {
        lock (making)
            foreach (var table in tables.Values)
                table.Unload();
    }

    /// <summary>All rows, in the order of the file.</summary>
    public List<BaseBean> ToBeanListDevOnly()
    {
        LoadAllDevOnly();
        return [.. tables.Keys.SelectMany(GetAll)];
    }

    /// <summary>Closes the file until the next read.</summary>
    public void ReleaseTempBuffers()
    {
        lock (making)
            file?.Dispose();
    }

    /// <summary>Systems take files away from programs in the background. Lets go of one that can't be read any more.</summary>
    /// <param name="seconds">Spent there.</param>
    public void CheckStream(float seconds)
    {
        lock (making)
            file?.Check(seconds, logger);
    }

    private void OnSceneChanged(string scene)
    {
        if (checkWhenSceneChanges)
            CheckStream(0);
    }
}

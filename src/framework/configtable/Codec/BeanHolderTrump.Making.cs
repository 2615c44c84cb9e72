/*
 * Makes rows from their bytes at the first read, singly through GetOrMake or a whole type through
 * MakeAll. Both run Make inside WithTextsOfFile, which lends the tools this file's texts,
 * collector and encoding. Binding a row may read others and come back here on the same thread,
 * which the re-entrant locks and depth allow.
 */
using KXFrameWork.ConfigTable.Inner;

namespace KXFrameWork.ConfigTable;

// Rows are made under two locks, always in this order: the holder's, then that of the tools.
public sealed partial class BeanHolderTrump
{
    private readonly object making = new();
    private readonly SimpleMemoryStream shared = new();

    // The tools write texts as this file has them while depth is above 0.
    private int depth;
    private (StringInternLib? Texts, KXInternCollector? Collector) before;

    private BaseBean GetOrMake(OneTypeBeanDict table, int place, string memo)
    {
        if (table.GetIfLoaded(place) is { } there)
            return there;
        lock (making)
            lock (ctc.PBTools.SyncObj)
            {
                // Another thread may have made the row while this one waited for the locks.
                if (table.GetIfLoaded(place) is null)
                    WithTextsOfFile(() => table.UseBytes(place, bytes => Make(table, place, bytes, memo)));
                return table.GetIfLoaded(place)!;
            }
    }

    private void MakeAll(OneTypeBeanDict table, string memo)
    {
        if (table.IsComplete)
            return;
        lock (making)
            lock (ctc.PBTools.SyncObj)
            {
                // What a row does while it is bound must not disturb the list.
                var asleep = table.Places.Values.Where(place => table.GetIfLoaded(place) is null).ToList();
                if (asleep.Count > 0)
                    WithTextsOfFile(() => table.UseAllBytes(all =>
                    {
                        // Binding an earlier row may have made this one meanwhile.
                        foreach (var place in asleep)
                            if (table.GetIfLoaded(place) is null && table.GetRow(place) is var row)
                                Make(table, place, all.Slice(row.Start, row.Size), memo);
                    }));
                // Not reached if a row throws, so the next call makes just those still missing.
                table.IsComplete = true;
            }
    }

    private void Make(OneTypeBeanDict table, int place, ArraySegment<byte> bytes, string memo)
    {
        // One stream serves all rows: Deserialize has returned before InitBind can lead back here
        // and reset it.
        shared.Reset(bytes.Array!, bytes.Offset, bytes.Count);
        var bean = ctc.PBTools.Deserialize<BaseBean>(shared, null) ?? throw new InvalidDataException("PB数据错误：没有Bean");
        if (logger.IsTraceEnabled)
            logger.Trace("{0} {1} {2}", memo, bean.GetType(), bean.PK);
        if (!ConfigTableBaicConfig.SkipInitBindDevOnly)
            bean.InitBind();
        // Stored after InitBind, because GetIfLoaded is also asked without a lock and would hand
        // out an unbound row.
        table.SetLoaded(place, bean);
    }

    private void WithTextsOfFile(Action action)
    {
        var status = ctc.PBTools.RunStatus!;
        // Nested reads take depth through 1, 2, 1, 0; saving again at 2 would overwrite before
        // with this file's own texts.
        if (depth++ == 0)
        {
            before = (status.CurrentInternLib, status.InternCollectorWhenDeser);
            (status.CurrentInternLib, status.InternCollectorWhenDeser) = (texts, collector);
            ctc.PBTools.ReadTextsAs(encoding);
        }
        try
        {
            action();
        }
        finally
        {
            if (--depth == 0)
            {
                (status.CurrentInternLib, status.InternCollectorWhenDeser) = before;
                status.UseDefaultEncoding();
            }
        }
    }
}

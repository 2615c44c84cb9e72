namespace KXFrameWork.ConfigTable;

// Finds the texts that a table repeats, by reading it once. Whoever calls these holds the lock from the first to the second.
public sealed partial class CTProtoBufTools
{
    internal void PrepareForGetInternString_Locked()
    {
        AutoResetIf();
        Model.RunStatus.InternCollectorWhenDeser = new() { EnableCount = true };
        ResetAllUsageInfo();
    }

    /// <summary>The texts that came more than once, the most frequent first; null when there are none.</summary>
    /// <param name="strListDumpFile">Gets them with their counts, for people.</param>
    internal List<string>? EndInternString_Locked(string? strListDumpFile)
    {
        var status = Model.RunStatus;
        try
        {
            status.DumpIntern(strListDumpFile, createList: true, out var texts);
            return texts;
        }
        finally
        {
            status.InternCollectorWhenDeser = null;
            ResetUsageInfo();
        }
    }

    /// <summary>Reads a list and finds its repeated texts.</summary>
    private (List<T> Items, List<string>? Texts) ReadCollecting<T>(Func<List<T>> read, string? strListDumpFile)
    {
        PrepareForGetInternString_Locked();
        try
        {
            var items = read();
            return (items, EndInternString_Locked(strListDumpFile));
        }
        finally
        {
            Model.RunStatus.InternCollectorWhenDeser = null;
        }
    }
}

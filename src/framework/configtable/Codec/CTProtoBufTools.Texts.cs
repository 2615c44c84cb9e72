using KXProtoBuf;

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

/// <summary>
/// How a model writes its texts while one block is read or written. Only for whoever holds the tools' lock. At the end all
/// is as before, with UTF-8.
/// </summary>
internal readonly struct TextScope : IDisposable
{
    private readonly RunStatus status;
    private readonly StringInternLib? libBefore;

    /// <param name="texts">Travel as their place in this list.</param>
    public TextScope(RunStatus status, List<string>? texts, bool forReading)
    {
        this.status = status;
        libBefore = status.CurrentInternLib;
        status.CurrentInternLib = texts is { Count: > 0 } ? new(texts, forReading) : null;
    }

    public void Dispose()
    {
        status.CurrentInternLib = libBefore;
        status.UseDefaultEncoding();
    }
}

/// <summary>
/// Nobody looks for repeated texts among those that are read, or only one collector does: files with a list of texts have
/// found them already.
/// </summary>
internal readonly struct InternScope : IDisposable
{
    private readonly RunStatus status;
    private readonly bool disabledBefore = MWPBConfig.DisableInternStrings;
    private readonly KXInternCollector? collectorBefore;

    public InternScope(RunStatus status)
    {
        this.status = status;
        collectorBefore = status.InternCollectorWhenDeser;
        status.InternCollectorWhenDeser = null;
        MWPBConfig.DisableInternStrings = true;
    }

    public void Dispose()
    {
        status.InternCollectorWhenDeser = collectorBefore;
        MWPBConfig.DisableInternStrings = disabledBefore;
    }
}

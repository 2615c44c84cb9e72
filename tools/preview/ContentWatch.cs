namespace Preview;

/// <summary>Packs the content again whenever one of its files was saved, and tells when that worked.</summary>
internal sealed class ContentWatch : IDisposable
{
    private readonly FileSystemWatcher files = new(Packing.ContentFolder) { IncludeSubdirectories = true };
    private readonly Timer timer;

    public ContentWatch(Action packed)
    {
        timer = new(_ =>
        {
            if (Packing.Run())
                packed();
        });
        // Editors write a file in several steps.
        FileSystemEventHandler changed = (_, _) => timer.Change(200, Timeout.Infinite);
        files.Changed += changed;
        files.Created += changed;
        files.Deleted += changed;
        files.Renamed += (_, _) => timer.Change(200, Timeout.Infinite);
        files.EnableRaisingEvents = true;
    }

    public void Dispose()
    {
        files.Dispose();
        timer.Dispose();
    }
}

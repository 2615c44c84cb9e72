namespace GameHost.Hosting;

/// <summary>Two hosts on one folder would spoil each other's players.</summary>
public sealed class FolderLock : IDisposable
{
    private readonly FileStream file;

    private FolderLock(FileStream file) => this.file = file;

    /// <summary>Waits a moment for a host that is about to end; null when it doesn't.</summary>
    public static async Task<FolderLock?> Take(string folder)
    {
        Directory.CreateDirectory(folder);
        for (var tries = 0; tries < 50; tries++)
        {
            try
            {
                return new(new FileStream(Path.Combine(folder, "host.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
            }
            catch (IOException e) when (FileSaveCleaner.IsSharingViolationException(e))
            {
                await Task.Delay(100);
            }
        }
        return null;
    }

    public void Dispose() => file.Dispose();
}

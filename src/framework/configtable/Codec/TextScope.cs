using KXProtoBuf;

namespace KXFrameWork.ConfigTable;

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

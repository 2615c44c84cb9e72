using System.Text;

namespace KXFrameWork.Common;

/// <summary>The body of an answer, for as long as the callback runs that gets it.</summary>
public sealed class DownloadHandler(byte[] data) : IDisposable
{
    private byte[]? data = data;

    public byte[] Data => data ?? throw new ObjectDisposedException(nameof(DownloadHandler));
    public string Text => Encoding.UTF8.GetString(Data);

    public void Dispose() => data = null;
}

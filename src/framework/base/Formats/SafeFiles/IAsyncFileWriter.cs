namespace KXFrameWork.Interface.IOC;

/// <summary>Appends to a file without waiting for the disk.</summary>
public interface IAsyncFileWriter : IDisposable
{
    /// <summary>Done when everything is written and the file closed, or failed with the first error.</summary>
    Task CloseAsync();

    /// <summary>Copies the bytes, so that the caller can use the array again at once.</summary>
    void Write(byte[] data, int offset, int size);
}

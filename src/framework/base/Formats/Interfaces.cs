namespace KXFrameWork.Interface.IOC;

/// <summary>Where the program's own key for packed files comes from: a setting, never the code.</summary>
public interface IHasTDESLocalKey
{
    string? Key { get; }
}

/// <summary>Appends to a file without waiting for the disk.</summary>
public interface IAsyncFileWriter : IDisposable
{
    /// <summary>Done when everything is written and the file closed, or failed with the first error.</summary>
    Task CloseAsync();

    /// <summary>Copies the bytes, so that the caller can use the array again at once.</summary>
    void Write(byte[] data, int offset, int size);
}

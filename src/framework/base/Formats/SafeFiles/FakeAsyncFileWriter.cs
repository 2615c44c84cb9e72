namespace KXFrameWork.Common;

public sealed class FakeAsyncFileWriter : IAsyncFileWriter
{
    public Task CloseAsync() => Task.CompletedTask;
    public void Write(byte[] data, int offset, int size) { }
    public void Dispose() { }
}

namespace KXFrameWork.Common;

public static class AsyncFileBuilder
{
    public static IAsyncFileWriter Create(string filePath) =>
        AsyncFileWriterBuildConfig.Fake ? new FakeAsyncFileWriter() : new AsyncFileWriter(filePath);
}

namespace KXFrameWork.Common;

public static class AsyncFileWriterBuildConfig
{
    /// <summary>Lets nothing reach a file.</summary>
    public static bool Fake { get; set; }
}

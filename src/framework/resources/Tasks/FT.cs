namespace Corvane.ResourceManager;

public static class FT
{
    /// <summary>Starts something that nobody waits for. Its failure is logged.</summary>
    public static void R(Func<Task> asyncFunc, string msg, IKXLogger? logger = null) => asyncFunc().CatchAndLog(msg, logger);
}

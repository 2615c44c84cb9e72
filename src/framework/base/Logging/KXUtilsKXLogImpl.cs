namespace KXFrameWork.Common;

/// <summary>Writes to the default logger; in the editor to one of its own, so that it can be filtered there.</summary>
public sealed class KXUtilsKXLogImpl : SingletonI<KXUtilsKXLogImpl, IKXUtilsLog>, IKXUtilsLog
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger(PlatformImpl.IsEditor ? "DefaultE" : "Default");

    public void Log(string msg) => logger.Info(msg);
    public void LogEx(string format, params object?[] args) => logger.Info(format, args);
    public void LogSuccess(string format, params object?[] args) => logger.Success(format, args);
    public void LogWarning(string format, params object?[] args) => logger.Warn(format, args);
    public void LogError(string format, params object?[] args) => logger.Error(format, args);
    public void Assert(bool condition, string format, params object?[] args) => Mini.ThrowIfFalse(condition, format, args);
    public void LogException(Exception ex) => logger.Error(ex, "");
}

namespace KXFrameWork.Interface.IOC;

/// <summary>Where the framework's checks and tools report to.</summary>
public interface IKXUtilsLog
{
    void Log(string msg);
    void LogEx(string format, params object?[] args);
    void LogSuccess(string format, params object?[] args);
    void LogWarning(string format, params object?[] args);
    void LogError(string format, params object?[] args);

    /// <summary>Throws with the text when the condition is false.</summary>
    void Assert(bool condition, string format, params object?[] args);

    void LogException(Exception ex);
}

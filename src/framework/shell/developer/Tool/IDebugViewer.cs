namespace KXFrameWork.Common;

/// <summary>Shows a developer the lines of a game on another device. Any thread calls it.</summary>
public interface IDebugViewer
{
    /// <param name="level">A <see cref="KXLogLevel"/>.</param>
    void Log(int level, string? msg, string? stackTrace);
}

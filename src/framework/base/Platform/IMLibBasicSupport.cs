using System.Net;

namespace MLib;

/// <summary>
/// Where lines go that are written before and beside the loggers. Implementations take calls from any thread and never
/// throw: whoever logs must not fail because the console does.
/// </summary>
public interface IMLibBasicSupport
{
    /// <summary>The frame being drawn; negative off the main thread and where nothing is drawn.</summary>
    int FrameCount { get; }

    void Gray(string format, params object?[] args);
    void Info(string format, params object?[] args);
    void Error(string format, params object?[] args);
    void Warn(string format, params object?[] args);
    void Success(string format, params object?[] args);

    /// <summary>From now on information and warning lines come without a stack trace, where they had one.</summary>
    void SuppressStackTrace() { }

    void TrySetServicePointConnectionLeaseTimeOut(ServicePoint servicePoint, int milliseconds);
}

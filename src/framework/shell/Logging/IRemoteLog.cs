namespace KXFrameWork.Interface.IOC;

/// <summary>Sends the engine's lines to a developer's tool while one listens. Any thread calls it.</summary>
public interface IRemoteLog : ISolo
{
    /// <summary>Whether a line would be of any use now. Asked for each line.</summary>
    bool Wanted { get; }

    string Status { get; }

    /// <param name="level">Of the framework's levels.</param>
    /// <param name="text">The line.</param>
    /// <param name="stack">Only of errors and exceptions, else empty.</param>
    void TryRemoteLog(KXLogLevel level, string text, string stack);
}

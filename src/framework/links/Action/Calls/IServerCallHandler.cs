namespace KXFrameWork.Scut;

/// <summary>Answers one kind of call from the server.</summary>
public interface IServerCallHandler
{
    /// <returns>The result, or a task of it: the client goes on meanwhile.</returns>
    object? Do(IActionClient client, object? ti);
}

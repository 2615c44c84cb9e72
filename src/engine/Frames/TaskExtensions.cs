namespace Engine;

public static class TaskExtensions
{
    /// <summary>Lets a task run on its own; what it throws is written to the <see cref="EngineConsole"/>. Cancelling is no failure.</summary>
    public static async void Forget(this Task task)
    {
        try { await task; }
        catch (OperationCanceledException) { }
        catch (Exception e) { EngineConsole.Exception(e); }
    }
}

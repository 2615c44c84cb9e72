namespace KXFrameWork.Interface.IOC;

/// <summary>Calls one method on any object of its class.</summary>
public interface IObjectMethodExecutor : ISolo
{
    /// <summary>What the method returns; a task is returned as it is.</summary>
    object? Execute(object? target, object?[] parameters);
}

namespace KXFrameWork.Interface.IOC;

/// <summary>A component that keeps what an object pool wants to know about its object.</summary>
public interface IPoolHolder
{
    object? State { get; set; }
}

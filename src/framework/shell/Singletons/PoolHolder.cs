namespace KXFrameWork.Common;

public sealed class PoolHolder : Engine.Component, IPoolHolder
{
    [NotAuthored]
    public object? State { get; set; }
}

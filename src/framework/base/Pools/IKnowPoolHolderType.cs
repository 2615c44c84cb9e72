namespace KXFrameWork.Interface.IOC;

public interface IKnowPoolHolderType
{
    /// <summary>A component type that is an <see cref="IPoolHolder"/>.</summary>
    Type PoolHolderType { get; }
}

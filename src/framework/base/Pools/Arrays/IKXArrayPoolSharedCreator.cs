namespace KXFrameWork.Interface.IOC;

public interface IKXArrayPoolSharedCreator
{
    /// <summary>An <see cref="IKXArrayPool{T}"/> for arrays of this type, or null.</summary>
    object? GetDefaultArrayPool(Type type);
}

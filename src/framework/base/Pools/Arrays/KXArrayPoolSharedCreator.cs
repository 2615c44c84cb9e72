namespace KXFrameWork.Common;

/// <summary>Lets the platform's pool serve the three element types that the program pools.</summary>
public sealed class KXArrayPoolSharedCreator
    : SingletonI<KXArrayPoolSharedCreator, IKXArrayPoolSharedCreator>, IKXArrayPoolSharedCreator
{
    public object? GetDefaultArrayPool(Type type) =>
        type == typeof(byte) ? KXArrayPoolDefaultImpl<byte>.Instance
        : type == typeof(char) ? KXArrayPoolDefaultImpl<char>.Instance
        : type == typeof(object) ? KXArrayPoolDefaultImpl<object>.Instance
        : null;
}

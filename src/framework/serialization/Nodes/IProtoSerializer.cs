using System.Collections;
using System.Reflection;

namespace KXProtoBuf;

/// <summary>
/// A node of the tree that writes and reads a type. Trees are built once and then shared by all threads, so a node keeps
/// nothing of a run: that is in the reader or the writer.
/// </summary>
public interface IProtoSerializer
{
    Type ExpectedType { get; }
    bool IsExpectedValueType => ExpectedType.IsValueType;

    /// <summary>
    /// <see cref="Read"/> may return pooled boxes, and the four operations below empty them into typed collections.
    /// A node that never does so leaves the five as they are.
    /// </summary>
    bool IsKXBoxedProducer => false;

    /// <param name="dst">A list of <see cref="ExpectedType"/>.</param>
    /// <param name="src">What this node read.</param>
    void CopyListAndDispose(IList dst, ref KXPooledList src) => throw NoBoxes("CopyAndDispose");

    /// <inheritdoc cref="CopyListAndDispose"/>
    void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src) => throw NoBoxes("CopyAndDispose");

    /// <summary>Reads a value into its place in an array of <see cref="ExpectedType"/>.</summary>
    void FillArray(Array array, int index, ProtoReader reader, object? oldValue) => throw NoBoxes("FillArray-AppendList");

    /// <summary>Reads a value and adds it to a list of <see cref="ExpectedType"/>.</summary>
    void AppendList(IList list, ProtoReader reader, object? oldValue) => throw NoBoxes("FillArray-AppendList");

    /// <param name="value">Never null and never a pooled box.</param>
    void Write(object value, ProtoWriter writer);

    /// <param name="value">What there is already, if <see cref="RequiresOldValue"/>.</param>
    object? Read(object? value, ProtoReader reader);

    /// <summary>Reading adds to what there is already.</summary>
    bool RequiresOldValue { get; }

    /// <summary>The result of reading is to be stored; otherwise the given object was changed in place.</summary>
    bool ReturnsValue { get; }

    private static Exception NoBoxes(string operation) => new($"MW编程错误，不支持{operation}");
}

/// <summary>A node that owns a whole message type.</summary>
public interface IProtoTypeSerializer : IProtoSerializer
{
    bool HasCallbacks(CallbackType callbackType);
    bool CanCreateInstance();

    /// <summary>A new, empty object of the type.</summary>
    object CreateInstance(ProtoReader reader);

    void Callback(object value, CallbackType callbackType, SerializationContext context);
}

public interface ISerializerProxy
{
    /// <summary>The root node of a type, built at its first use.</summary>
    IProtoSerializer Serializer { get; }
}

public interface IHasSubSerializers
{
    IEnumerable<IProtoSerializer> SubSerializers { get; }
}

public interface IHasSimpleInfo
{
    /// <summary>A line for those who look at a tree.</summary>
    string SimpleInfo { get; }
}

public interface IHasBoostCreate
{
    /// <summary>The creator that the <see cref="Booster"/> has for the node's type.</summary>
    Func<bool, object>? BoosterCreate { get; }
}

public enum CallbackType
{
    BeforeSerialize = 0,
    AfterSerialize = 1,
    BeforeDeserialize = 2,
    AfterDeserialize = 3,
}

/// <summary>A node around another one.</summary>
public abstract class ProtoDecoratorBase(IProtoSerializer tail) : IProtoSerializer, IHasSubSerializers
{
    protected readonly IProtoSerializer Tail = tail;

    internal IProtoSerializer Next => Tail;

    /// <summary>What reads the value, if everything before it only writes.</summary>
    internal virtual IValueNode? Value => null;

    /// <inheritdoc cref="Value"/>
    internal virtual SubItemSerializer? Message => null;

    public abstract Type ExpectedType { get; }
    public abstract bool RequiresOldValue { get; }
    public abstract bool ReturnsValue { get; }

    public IEnumerable<IProtoSerializer> SubSerializers => [Tail];

    public abstract void Write(object value, ProtoWriter writer);
    public abstract object? Read(object? value, ProtoReader reader);
}

/// <summary>Makes nodes for types that are known only at run time.</summary>
internal static class Node
{
    public static ProtoDecoratorBase Create(Type generic, Type[] types, params object?[] arguments) =>
        (ProtoDecoratorBase)Activator.CreateInstance(
            generic.MakeGenericType(types), BindingFlags.Public | BindingFlags.Instance | BindingFlags.DoNotWrapExceptions,
            null, arguments, null)!;
}

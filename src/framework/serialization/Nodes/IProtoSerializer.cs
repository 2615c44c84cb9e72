using System.Collections;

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

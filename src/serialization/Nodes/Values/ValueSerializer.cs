using System.Diagnostics;

namespace KXProtoBuf;

/// <summary>
/// A leaf of the tree: one value of a type that isn't a message of the model. Whoever knows the type passes it without a box.
/// </summary>
public abstract class ValueSerializer<T> : IProtoSerializer, IValueNode where T : notnull
{
    public Type ExpectedType => typeof(T);
    public bool RequiresOldValue => false;
    public bool ReturnsValue => true;

    public abstract T ReadValue(ProtoReader reader);
    public abstract void WriteValue(T value, ProtoWriter writer);

    public virtual object? Read(object? value, ProtoReader reader)
    {
        Debug.Assert(value is null);
        return ReadValue(reader);
    }

    public void Write(object value, ProtoWriter writer) => WriteValue((T)value, writer);
}

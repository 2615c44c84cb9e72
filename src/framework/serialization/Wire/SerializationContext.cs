using System.Runtime.Serialization;

namespace KXProtoBuf;

/// <summary>What a caller hands down to the callbacks of the types that are read or written.</summary>
public sealed class SerializationContext
{
    private bool frozen;

    public static SerializationContext Default { get; } = new() { frozen = true };

    public object? Context
    {
        get;
        set => field = Changed(value);
    }

#pragma warning disable SYSLIB0050 // Callbacks that the platform defines still get its context.
    public StreamingContextStates State
    {
        get;
        set => field = Changed(value);
    } = StreamingContextStates.Persistence;

    public static implicit operator StreamingContext(SerializationContext? context) =>
        context is null ? new(StreamingContextStates.Persistence) : new(context.State, context.Context);

    public static implicit operator SerializationContext(StreamingContext context) =>
        new() { State = context.State, Context = context.Context };
#pragma warning restore SYSLIB0050

    /// <summary>From now on nothing about it changes.</summary>
    public void Freeze() => frozen = true;

    private T Changed<T>(T value) =>
        frozen ? throw new InvalidOperationException("The serialization-context cannot be changed once it is in use") : value;
}

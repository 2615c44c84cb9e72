namespace KXProtoBuf;

/// <summary>A node that owns a whole message type.</summary>
public interface IProtoTypeSerializer : IProtoSerializer
{
    bool HasCallbacks(CallbackType callbackType);
    bool CanCreateInstance();

    /// <summary>A new, empty object of the type.</summary>
    object CreateInstance(ProtoReader reader);

    void Callback(object value, CallbackType callbackType, SerializationContext context);
}

/*
 * An extension that can drop its kept bytes, as BufferExtension does.
 */
namespace KXProtoBuf;

public interface IExtensionResettable : IExtension
{
    void Reset();
}

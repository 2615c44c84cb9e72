namespace KXProtoBuf;

/// <summary>An object that keeps the fields it doesn't know and writes them again, for readers that do.</summary>
public interface IExtensible
{
    IExtension? GetExtensionObject(bool createIfMissing);
}

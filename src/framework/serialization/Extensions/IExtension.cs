namespace KXProtoBuf;

/// <summary>Unknown fields, as they came.</summary>
public interface IExtension
{
    /// <summary>What is written here is kept when <see cref="EndAppend"/> commits it.</summary>
    Stream BeginAppend();

    void EndAppend(Stream stream, bool commit);

    Stream BeginQuery();
    void EndQuery(Stream stream);

    int GetLength();
}

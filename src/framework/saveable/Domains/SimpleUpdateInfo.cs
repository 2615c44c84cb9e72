using KXProtoBuf;

namespace KXFrameWork.SPojo;

/// <summary>The message with which a server pushes a change of the data to a client.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class SimpleUpdateInfo
{
    /// <summary>For <see cref="SPojoDomain.DiffUpdate{T}(string, bool)"/>.</summary>
    public string? Diff { get; set; }
}

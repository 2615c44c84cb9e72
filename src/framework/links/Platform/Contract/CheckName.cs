/*
 * Sends a name, for which no token is needed, and gets yes or no.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

[ProtoContract]
[PlatformRoute("/User/CheckExistance")]
public sealed class CheckName : IReturn<bool>
{
    [ProtoMember(1)] public string? Name { get; set; }
}

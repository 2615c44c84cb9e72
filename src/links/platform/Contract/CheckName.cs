/*
 * Sends a name to the platform and gets a yes or no.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt;

[ProtoContract]
[PlatformRoute("/User/CheckExistance")]
public sealed class CheckName : IReturn<bool>
{
    [ProtoMember(1)] public string? Name { get; set; }
}

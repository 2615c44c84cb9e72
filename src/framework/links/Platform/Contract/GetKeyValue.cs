/*
 * Reads one value as text. Key fills the route, which KeyValue shares under other verbs.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

[ProtoContract]
[PlatformRoute("/KeyValue/{Key}", Verbs = "GET", SignedIn = true)]
public sealed class GetKeyValue : IReturn<string>
{
    [ProtoMember(1)] public string? Key { get; set; }
}

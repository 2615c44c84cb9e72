/*
 * Carries one key to the platform, with the caller's token, for a string.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

/// <summary>Asked for with GET.</summary>
[ProtoContract]
[PlatformRoute("/KeyValue/{Key}", SignedIn = true)]
public sealed class GetKeyValue : IReturn<string>
{
    [ProtoMember(1)] public string? Key { get; set; }
}

/*
 * Stores or removes one value, as the verb says; GetKeyValue reads it back from the same route.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

/// <summary>Stored with POST, removed with DELETE.</summary>
[ProtoContract]
[PlatformRoute("/KeyValue/{Key}", Verbs = "POST, DELETE", SignedIn = true)]
public sealed class KeyValue : IReturnVoid
{
    [ProtoMember(1)] public string? Key { get; set; }
    [ProtoMember(2)] public string? Value { get; set; }
    /// <summary>
    /// A lifetime in milliseconds, sent along with the value.
    /// </summary>
    [ProtoMember(3)] public int ExpireMS { get; set; }
}

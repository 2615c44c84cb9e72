/*
 * Adds to StartNPC when the player leaves: ExitMode picks the rule, LifeMS gives a time in
 * milliseconds.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.NPCService;

[ProtoContract]
[PlatformRoute("/NPC/StartEx", SignedIn = true)]
public sealed class StartNPCEx : StartNPC, IReturnVoid
{
    [ProtoMember(1)] public ExitModeType ExitMode { get; set; }
    [ProtoMember(2)] public int LifeMS { get; set; }
}

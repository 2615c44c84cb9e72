using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

/// <summary>The server is still there.</summary>
[ProtoContract]
[PlatformRoute("/GameServer/HeartBeat", SignedIn = true)]
public sealed class GameServerHeartBeat : GameServerBasic, IReturnVoid
{
    /// <summary>In milliseconds: then it counts as gone.</summary>
    public const int ExpirePeriod = 20000;
}

using KXFrameWork.Rpc;

namespace RV58.ServerAPI;

/// <summary>What a player does in a room where cards are picked, as calls to its server.</summary>
public static partial class SPvpMatchServerAPI;

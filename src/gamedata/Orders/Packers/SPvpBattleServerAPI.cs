using KXFrameWork.Rpc;

namespace RV58.ServerAPI;

/// <summary>What a player does in a battle, as calls to whoever runs it.</summary>
public static partial class SPvpBattleServerAPI;

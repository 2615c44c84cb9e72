using KXFrameWork.Rpc;

namespace K7.ClientAPI;

/// <summary>
/// Packs the calls that a battle makes to its screen. The same bytes are handed over, sent by a room or kept in a record.
/// </summary>
public static partial class SPvpBattleClientAPI;

/*
 * Declares the calls that a room makes on its players' clients; they are void, so the room gets no
 * answer.
 */
using RV58.Server.Shared;

namespace RV58.ClientAPI;

/// <summary>What the room of a ranked match tells its players.</summary>
public static partial class SPvpMatchClientAPI
{
    /// <summary>
    /// A plain string, so the compiler doesn't notice when the receiving class is renamed.
    /// </summary>
    private const string Receiver = "SPvpMatchRoomClientMB";

    private interface Calls
    {
        void BeKickAndQuit();
        void EnterBattleRoom(RoomInfo? info, ClientTeamInfo? teamInfoA, ClientTeamInfo? teamInfoB);
        void ForceQuitRoom(int code);
        /// <summary>
        /// Carries the whole state of the picks, not just the last change.
        /// </summary>
        void RefreshBPPanel(SPvpBPInfo? sInfo);
        void RefreshRoom(RoomInfo? info);
        void ShowChat(string? chat);
        void SwitchToBPStage(SPvpBPInfo? sInfo);
    }
}

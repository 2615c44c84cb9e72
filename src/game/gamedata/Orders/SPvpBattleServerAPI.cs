/*
 * Lists the calls of a battle as bodiless signatures in a private interface, beside the constant
 * that names their receiver. Every call that carries data takes tid first and data last, with uid
 * between them in all but AutoBattle.
 */
namespace RV58.ServerAPI;

/// <summary>What a player does in a battle, as calls to whoever runs it.</summary>
public static partial class SPvpBattleServerAPI
{
    private const string Receiver = "SPvpBattleServerAgent";

    private interface Calls
    {
        void ClientOnly(int tid);
        void StopBattle();
        void AutoBattle(int tid, string data);
        void CancelPlayCard(int tid, int uid, string data);
        void CastAoyi(int tid, int uid, string data);
        void ConfirmCardTargetPos(int tid, int uid, string data);
        void ConfirmCardTargetRole(int tid, int uid, string data);
        void DoQuit();
        void PreviewCardTargetPoint(int tid, int uid, string data);
        void TryPlayCard(int tid, int uid, string data);
    }
}

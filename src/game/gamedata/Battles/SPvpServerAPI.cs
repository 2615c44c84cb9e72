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

/// <summary>What a player does in a room where cards are picked, as calls to its server.</summary>
public static partial class SPvpMatchServerAPI
{
    private const string Receiver = "SPvpMatchServerAgent";

    private interface Calls
    {
        void DoBeginBP();
        void DoChangeCamp(int index);
        void DoChangeHostFirst(bool enable);
        void DoChangeReady();
        void DoChangeStandardLevel(bool enable, int level);
        void DoChat(string msg);
        void DoKick(int uidKick);
        void DoQuit();
        void PickCard(string card);
        void PickOrb(string uuid);
    }
}

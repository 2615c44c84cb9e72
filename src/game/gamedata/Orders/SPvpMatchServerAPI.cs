namespace RV58.ServerAPI;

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

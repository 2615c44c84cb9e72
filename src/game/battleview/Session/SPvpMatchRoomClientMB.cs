/*
 * Passes the calls that come from the room on to a panel, and carries the player's wish to quit
 * the other way. SetPanel has to come first: while no panel is set, what is meant for it is
 * dropped, though leaving still closes this client. QuitRoom, ForceQuitRoom and BeKickAndQuit end
 * in Leave, which closes the client and then tells the panel to quit. A failed join waits for the
 * player's answer to a box and then calls the panel's Close instead of DoQuit.
 */
using K7.BattleSystem.ServerShared;
using QinglanValley;
using RV58.Server.Shared;
using RV58.ServerAPI;

namespace Scripts.GUI.Logic;

/// <summary>The player's end of the room in which two of them choose their cards. What the room says goes to its panel.</summary>
[KXService(noGlobal: true)]
public sealed class SPvpMatchRoomClientMB : RoomClientMB
{
    private IRoomUI? _roomPanel;

    public void SetPanel(IRoomUI panel) => _roomPanel = panel;

    public void QuitRoom()
    {
        // Goes out before Leave, because that closes this client.
        SendPackedMethod(SPvpMatchServerAPI.BytesPacker.DoQuit());
        Leave();
    }

    [KXRPCLong]
    public void ShowChat(string chat) => _roomPanel?.ShowChat(chat);

    [KXRPCLong]
    public void RefreshRoom(RoomInfo info) => _roomPanel?.RefreshRoom(info);

    [KXRPCLong]
    public void EnterBattleRoom(RoomInfo info, ClientTeamInfo teamInfoA, ClientTeamInfo teamInfoB)
    {
        Mini.Info("收到进入战斗房间的消息：{0}", info.RoomId);
        _roomPanel?.EnterBattleRoom(info, teamInfoA, teamInfoB);
    }

    [KXRPCLong]
    public void SwitchToBPStage(SPvpBPInfo sInfo) => _roomPanel?.SwitchToBPStage(sInfo);

    [KXRPCLong]
    public void RefreshBPPanel(SPvpBPInfo sInfo) => _roomPanel?.RefreshBPPanel(sInfo);

    [KXRPCLong]
    public void ForceQuitRoom(int code)
    {
        // Other codes leave the room too, but without a message.
        if (code == RankReturnCode.BANPICK_TIMEOUT)
            UITools.DisplayPopInfo("BP超时房间关闭");
        else if (code == RankReturnCode.INVITE_REFUSED)
            UITools.DisplayPopInfo("玩家掉线，退出BP");
        Leave();
    }

    [KXRPCLong]
    public void BeKickAndQuit()
    {
        UITools.DisplayPopInfo("你被请出了房间");
        Leave();
    }

    protected override void JoinRoomError() => UITools.ShowConfirmBox("房间加入失败，请重试", () =>
    {
        Close();
        _roomPanel?.Close();
    });

    private void Leave()
    {
        Close();
        _roomPanel?.DoQuit();
    }

    /// <summary>Shows the room.</summary>
    public interface IRoomUI
    {
        void ShowChat(string chat);
        void RefreshRoom(RoomInfo info);
        void EnterBattleRoom(RoomInfo info, ClientTeamInfo teamInfoA, ClientTeamInfo teamInfoB);
        void SwitchToBPStage(SPvpBPInfo sInfo);
        void RefreshBPPanel(SPvpBPInfo sInfo);
        void DoQuit();
        void Close();
    }
}

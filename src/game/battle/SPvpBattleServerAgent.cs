namespace K7.BattleSystem;

/// <summary>
/// What the screen can ask of a battle: calls named after this class and its methods. They act at once, between two passes.
/// </summary>
/// <param name="ownTeam">Whoever plays from afar acts for this team alone, whichever his calls name.</param>
[KXService]
public sealed class SPvpBattleServerAgent(BattleTask task, int? ownTeam = null)
{
    [KXRPCLong]
    public void TryPlayCard(int tid, int uid, string data) => Do(BattleMessageHandler.TryPlayCard, tid, uid, data);

    [KXRPCLong]
    public void PreviewCardTargetPoint(int tid, int uid, string data)
    {
        if (!task.IsRecordPlaying())
            Do(BattleMessageHandler.PreviewCardTargetPoint, tid, uid, data);
    }

    [KXRPCLong]
    public void ConfirmCardTargetPos(int tid, int uid, string data) => Do(BattleMessageHandler.ConfirmCardTargetPos, tid, uid, data);

    [KXRPCLong]
    public void ConfirmCardTargetRole(int tid, int uid, string data) => Do(BattleMessageHandler.ConfirmCardTargetRole, tid, uid, data);

    [KXRPCLong]
    public void CancelPlayCard(int tid, int uid, string data)
    {
        // A record is played without teams, but the screen shows where its player points.
        if (task.IsRecordPlaying())
            task.Battle.View.HideIndicator(tid);
        else
            Do(BattleMessageHandler.CancelPlayCard, tid, uid, data);
    }

    /// <summary>An ultimate without a card.</summary>
    [KXRPCLong]
    public void CastAoyi(int tid, int uid, string data) => Do(BattleMessageHandler.CastAoyi, tid, uid, data);

    [KXRPCLong]
    public void AutoBattle(int tid, string data) => Do(BattleMessageHandler.AutoBattle, tid, null, data);

    // The screen says these to itself.
    [KXRPCLong]
    public void ClientOnly(int tid) { }

    [KXRPCLong]
    public void DoQuit() { }

    private void Do(Action<BattleMessageContext> handle, int tid, int? uid, string data)
    {
        lock (task.Gate)
        {
            var battle = task.Battle;
            handle(new(battle, battle.TeamHelper.TeamList[ownTeam ?? tid], uid is { } id ? battle.RoleHelper.Find(id) : null, data));
        }
    }
}

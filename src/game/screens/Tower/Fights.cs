using Scripts.GUI.Logic;

namespace QinglanValley;

/// <summary>Sends the player's deck into fights that anybody can win alone.</summary>
internal static class Fights
{
    /// <summary>Orders a battle, unless the deck isn't full.</summary>
    /// <param name="id">Of the floor or the dungeon.</param>
    /// <param name="announcement">The event that tells others about it just before; none if 0.</param>
    /// <param name="report">Tells the host of a victory, as soon as the fight is decided. Null when this one doesn't count.</param>
    /// <param name="finished">Gets the team that fought, and the host's answer; none after a defeat. By then the game is back where it was.</param>
    public static void Start(
        BattleWarp.Type kind, string id, int announcement, Func<Task<BonusMsgDTO>?> report, Action<ClientTeamInfo, Task<BonusMsgDTO>?> finished)
    {
        if (GameHostApiCtrl.Current?.Root is not { } data || !CommonHelperClient.CanFight(data.SelectedTeamIndex))
            return;
        var team = BattleFactoryServer.GetPlayerClientTeamInfo(data);
        Task<BonusMsgDTO>? answer = null;
        var order = BattleWarp.CreateCustomBattle(team, (int)kind, id, _ => finished(team, answer));
        order.Decided = (isWin, _) => answer = isWin ? report() : null;
        if (announcement != 0)
            GameEventManager.Instance.Send(announcement, id);
        GameEventManager.Instance.Send(ClientEventID.BattleStart, order);
    }

    /// <summary>Tells everybody how a battle ended.</summary>
    /// <param name="result">The event for its kind.</param>
    public static void Tell(int result, string id, bool isWin, ClientTeamInfo team, List<BonusDTO> rewards) =>
        GameEventManager.Instance.Send(result, id, isWin, team, rewards);
}

using Scripts.GUI.Logic;

namespace QinglanValley;

/// <summary>Fights that can be won again and again, for challenge tickets.</summary>
internal static class FarmFight
{
    public static bool IsOpen(FarmFieldBean farm) => GameHostApiCtrl.Current?.Root?.IsFarmOpen(farm.id!) ?? false;

    /// <summary>Whether the dungeon may be opened early, for key pieces.</summary>
    public static bool IsFound(FarmFieldBean farm) => GameHostApiCtrl.Current?.Root?.IsFarmFound(farm.id!) ?? false;

    public static bool HasTickets(FarmFieldBean farm) => GameHostApiCtrl.Current?.Root?.ChallengeTicket >= farm.ticketcount;

    /// <summary>Tells the player when he hasn't enough of them.</summary>
    public static bool CheckTickets(FarmFieldBean farm)
    {
        if (HasTickets(farm))
            return true;
        UITools.ShowConfirmBox("挑战券不足");
        return false;
    }

    /// <param name="won">After the reward is given.</param>
    public static void Start(FarmFieldBean farm, Action? won = null) =>
        Fights.Start(
            BattleWarp.Type.Farm, farm.id!, ClientEventID.OnStartFarmBattle, () => Report(farm), (team, answer) => Finish(farm, team, answer, won));

    /// <summary>Has the host give the reward of a victory.</summary>
    public static Task<BonusMsgDTO>? Report(FarmFieldBean farm) => GameHostApiCtrl.Current?.GetFarmBonus(farm.id!);

    /// <summary>Lets the player open a dungeon early, for key pieces.</summary>
    public static void OfferUnlock(FarmFieldBean farm, Action unlocked) =>
        UITools.ShowMessageBox($"是否花费钥匙碎片x{farm.unlockKeyPieces}解锁副本？", () => Unlock(farm, unlocked), null);

    private static void Unlock(FarmFieldBean farm, Action unlocked)
    {
        if (GameHostApiCtrl.Current is not { Root: { } data } api)
            return;
        if (data.KeyPiece < farm.unlockKeyPieces)
        {
            UITools.DisplayPopInfo("钥匙碎片不足，请在弈台残局中获得。");
            return;
        }
        UITools.BlockUIConnectTask(async () =>
        {
            if (await api.UnLockFarmBoss(farm.id!, needKeyShard: true) < 0)
                UITools.ShowConfirmBox("解锁失败");
            else
                unlocked();
        });
    }

    private static void Finish(FarmFieldBean farm, ClientTeamInfo team, Task<BonusMsgDTO>? answer, Action? won)
    {
        if (answer is null)
        {
            Fights.Tell(ClientEventID.OnFarmBattleFinish, farm.id!, false, team, []);
            UITools.ShowConfirmBox("挑战失败");
        }
        else
        {
            UITools.BlockUIConnectTask(async () =>
            {
                var reply = await answer;
                if (reply.RetCode != CommonRetCode.Success)
                {
                    UITools.ShowConfirmBox("出错：" + reply.Msg);
                    return;
                }
                Fights.Tell(ClientEventID.OnFarmBattleFinish, farm.id!, true, team, reply.Rst);
                UITools.ShowBonusPanel(BonusHelper.ConvertToShowInfoList(reply.Rst), null);
                won?.Invoke();
            });
        }
    }
}

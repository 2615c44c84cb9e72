using Scripts.GUI.Logic;

namespace QinglanValley;

/// <summary>A fight for a floor of the main road, from its start to the last that is said about its end.</summary>
/// <param name="isStory">The road's story goes on with it.</param>
internal sealed class FloorFight(InfiniteFloorBean floor, bool isStory)
{
    /// <summary>What friends say after a defeat, unless the floor has a story of its own for that.</summary>
    private const string Advice = "story/tip_lose";

    private readonly string id = floor.Id!;
    private bool wasNext;

    public void Start()
    {
        EngineConsole.Info("开始生成通天塔队伍信息");
        wasNext = IsNext(floor);
        if (CanStart(floor))
            Fights.Start(BattleWarp.Type.InfinityTower, id, ClientEventID.OnStartInfiniteTowerBattle, Report, Finish);
        else
            UITools.DisplayPopInfo("此关卡已经挑战成功过了");
    }

    /// <summary>Floors are passed in the order of these numbers.</summary>
    public static int IdOf(InfiniteFloorBean floor) => int.Parse(floor.Id!, CultureInfo.InvariantCulture);

    /// <summary>Authors may try any floor.</summary>
    public static bool CanStart(InfiniteFloorBean floor) => IsNext(floor) || PlatformAware.IsEditor;

    public static bool IsWon(InfiniteFloorBean floor) => IdOf(floor) < GameHostApiCtrl.Current?.Root?.CurrentInfiniteTowerFloorId;

    /// <summary>The player stands on this floor.</summary>
    private static bool IsNext(InfiniteFloorBean floor) => IdOf(floor) == GameHostApiCtrl.Current?.Root?.CurrentInfiniteTowerFloorId;

    private Task<BonusMsgDTO>? Report() => wasNext ? GameHostApiCtrl.Current?.WinInfiniteFloor() : null;

    private void Finish(ClientTeamInfo team, Task<BonusMsgDTO>? answer)
    {
        if (answer is null)
        {
            Fights.Tell(ClientEventID.OnInfiniteTowerBattleFinish, id, false, team, []);
            UITools.ShowConfirmBox("挑战失败", () => Run(string.IsNullOrEmpty(floor.LoseScript) ? Advice : floor.LoseScript));
        }
        else if (GameHostApiCtrl.Current is { } api)
        {
            UITools.BlockUIConnectTask(async () =>
            {
                var reply = await answer;
                Fights.Tell(ClientEventID.OnInfiniteTowerBattleFinish, id, true, team, reply.Rst);
                // Nothing covers the screen while the player reads.
                _ = Celebrate(api, reply).CatchAndLog();
            });
        }
    }

    private async Task Celebrate(GameHostApi api, BonusMsgDTO reply)
    {
        if (reply.RetCode != CommonRetCode.Success)
        {
            await UITools.ShowConfirmBoxAsync(reply.Msg);
            return;
        }
        await UITools.ShowBonusPanelAsync(BonusHelper.ConvertToShowInfoList(reply.Rst));
        foreach (var message in News())
        {
            if (GameHostApiCtrl.Current != api)
                return;
            await UITools.ShowConfirmBoxAsync(message);
        }
        if (GameHostApiCtrl.Current != api)
            return;
        GameEventManager.Instance.Send(ClientEventID.TriggerGuide);
        Run(floor.WinScript);
    }

    private IEnumerable<string> News()
    {
        if (FarmFieldBean.Get(floor.UnlockFarmBoss) is { } opened)
            yield return "恭喜通关，您已解锁副本" + opened.showname;
        if (FarmFieldBean.Get(floor.ShowFarmBoss) is { } found)
            yield return "恭喜通关，您已发现副本" + found.showname;
        if (isStory && !string.IsNullOrEmpty(floor.OpenDesc))
            yield return floor.OpenDesc;
    }

    private void Run(string? script)
    {
        if (isStory && !string.IsNullOrEmpty(script))
            LuaExecutor.ExecuteLuaFileSimple(script);
    }
}

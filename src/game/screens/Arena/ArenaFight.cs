using Scripts.GUI.Logic;

namespace QinglanValley;

/// <summary>A fight against a team of the arena, from the question for a ticket to the reward.</summary>
/// <param name="isPractice">The player commands his team himself, and nobody changes places.</param>
/// <param name="refresh">Shows how the arena stands afterwards.</param>
internal sealed class ArenaFight(LeitaiInfo rival, bool isPractice, Func<Task> refresh)
{
    private const int Nobody = -1;

    /// <summary>Where the host keeps whom the player has beaten, until he has said whether that is worth a ticket.</summary>
    private const string Beaten = "arena_beaten";

    private readonly string id = rival.Id.ToString(CultureInfo.InvariantCulture);

    private static GameData? Player => GameHostApiCtrl.Current?.Root;

    public static void Begin(LeitaiInfo rival, bool isPractice, Func<Task> refresh)
    {
        if (Player is not { } data || !CommonHelperClient.CanFight(data.SelectedTeamIndex))
            return;
        var fight = new ArenaFight(rival, isPractice, refresh);
        if (data.LeitaiTicket > 0)
            fight.Start();
        else
            UITools.ShowMessageBox("擂台券为0，本次挑战无法获得奖励，是否继续？", fight.Start, () => UITools.DisplayPopInfo("放弃挑战。"));
    }

    /// <summary>The game was closed before the player could answer.</summary>
    public static void AskAgain(Func<Task> refresh)
    {
        if (GameHostApiCtrl.Current is { Root: { LeitaiTicket: > 0 } data } api && int.TryParse(data.GetKeyValues(Beaten), CultureInfo.InvariantCulture, out var rival))
            Ask(api, rival, refresh, "上次擂台得胜，还没有定下来。\n");
    }

    private void Start()
    {
        var own = BattleFactoryServer.GetPlayerClientTeamInfo(Player!);
        own.IsAI = !isPractice;
        var team = new ArenaTeam(rival.TeamInfo);
        var other = BattleFactory.GenerateEnemyTeamInfo(team.Heroes, team.Skills, rival.Level);
        own.TeamLevel = other.TeamLevel = 1;
        var order = isPractice ? BattleWarp.CreateLeitaiPracticeBattle(own, other, Finish) : BattleWarp.CreateLeitaiBattle(own, other, Finish);
        order.Decided = (isWin, _) =>
        {
            if (isWin && GameHostApiCtrl.Current is { Root.LeitaiTicket: > 0 } api)
                api.SetKeyValues(Beaten, (isPractice ? Nobody : rival.Id).ToString(CultureInfo.InvariantCulture)).CatchAndLog();
        };
        GameEventManager.Instance.Send(ClientEventID.OnStartLeitaiBattle, id, isPractice ? 1 : 0);
        GameEventManager.Instance.Send(ClientEventID.BattleStart, order);
    }

    private void Finish(bool isWin)
    {
        GameEventManager.Instance.Send(ClientEventID.OnLeitaiBattleFinish, id, isWin, 0);
        if (!isWin)
            UITools.DisplayPopInfo(isPractice ? "练习失败，请重新尝试。" : "战斗失败，请重新尝试。");
        else if (GameHostApiCtrl.Current is not { Root.LeitaiTicket: > 0 } api)
            UITools.DisplayPopInfo(isPractice ? "练习胜利，但是擂台券不足，无法获取奖励。" : "战斗胜利，但是擂台券不足，无法更新排名并获取奖励。");
        else
            Ask(api, isPractice ? Nobody : rival.Id, refresh);
    }

    /// <param name="news">Stands before the question.</param>
    private static void Ask(GameHostApi api, int rival, Func<Task> refresh, string news = "")
    {
        UITools.ShowMessageBox(
            news + (rival == Nobody ? "是否要消耗擂台券×1，获取金钱×200，钥匙碎片×1？" : "是否要消耗擂台券×1更新排名，获取金钱×200，钥匙碎片×1？"),
            () => Answer(usesTicket: true), () => Answer(usesTicket: false));

        void Answer(bool usesTicket) => UITools.BlockUIConnectTask(async () =>
        {
            if (!usesTicket)
                UITools.DisplayPopInfo("放弃用券机会。");
            // Others fight, too: the rival may have lost his place meanwhile.
            else if (await api.UseLeitaiTicket(rival) != LeitaiRetCode.OK)
                UITools.DisplayPopInfo("对手的名次已经变动，擂台券没有消耗。", PopKind.Refusal);
            await api.SetKeyValues(Beaten, "");
            await refresh();
        });
    }
}

/// <summary>A team that its player left in the arena, made of what was saved of it. It has nothing to do with the data of who looks at it.</summary>
internal sealed class ArenaTeam(LeitaiTeamInfo? saved)
{
    private const int Places = 4;

    public List<HeroInstance> Heroes { get; } = Load<HeroInstance>(saved?.HeroesStrs);
    public List<SkillInstance> Skills { get; } = Load<SkillInstance>(saved?.SkillsStrs);
    public SynchroOrbInstance? Orb { get; } = saved?.SynchroOrb is { Length: > 0 } orb ? SPojoContextCurrent.SharedDummy.LoadRoot<SynchroOrbInstance>(orb) : null;

    private static List<T> Load<T>(List<string>? texts) where T : Saveable =>
        [.. (texts ?? []).Take(Places).Select(text => SPojoContextCurrent.SharedDummy.LoadRoot<T>(text)).OfType<T>()];
}

using QinglanValley;

namespace Scripts.GUI.Logic;

/// <summary>Fights against other players' teams: in the arena, in stories, and ranked matches from the search for an opponent to the reward.</summary>
public static class BattleFactory
{
    /// <summary>The folder of the fields.</summary>
    public const string BATTLE_SCENE_PATH = "Assets/Scenes/BattleScenes/";

    private const int Found = 2000, DailyMoney = 200;

    /// <summary>Open while an opponent is being looked for.</summary>
    public static MatchingPanel? MatchingPanel { get; private set; }

    /// <summary>Somebody's team as he left it. It plays by itself, at his level and without his orb.</summary>
    public static ClientTeamInfo GenerateEnemyTeamInfo(List<HeroInstance> heroes, List<SkillInstance> skills, int playerLevel) => new()
    {
        TeamLevel = playerLevel,
        TeamId = 1,
        IsAI = true,
        Roles = heroes.ConvertAll(hero => new ClientRoleInfo
        {
            RoleKey = hero.Key, Level = hero.Level, ValueDict = FinalHeroInstanceFactory.Generate(hero, null, playerLevel).ValueDict,
        }),
        Cards = skills.ConvertAll(skill => new ClientCardInfo { CardKey = skill.Key, Level = skill.Level }),
    };

    /// <summary>A battle that a story brings about. Both teams are given, so it takes place like one for practice.</summary>
    /// <param name="bfKey">What the story calls it.</param>
    /// <param name="callback">Gets once whether the player won.</param>
    public static void CreateAVGBattle(string bfKey, ClientTeamInfo player, ClientTeamInfo enemy, Action<bool>? callback)
    {
        EngineConsole.Info($"剧情战斗：{bfKey}");
        var order = BattleWarp.CreateLeitaiPracticeBattle(player, enemy, callback);
        order.CalledOff = () => callback?.Invoke(false);
        GameEventManager.Instance.Send(ClientEventID.BattleStart, order);
    }

    /// <summary>Looks for an opponent; <see cref="BeginMatchResult"/> hears of him.</summary>
    public static void CreatePVPBattleForTest()
    {
        if (GameHostApiCtrl.Current?.Root is not { } player || !CommonHelperClient.CanFight(player.SelectedRankTeamIndex))
            return;
        UITools.BlockUIConnectTask(static async () =>
        {
            MatchingPanel = UIManager.Instance.ShowWindow<MatchingPanel>();
            // Also when a search is begun twice, its end is heard once.
            GameHostService.OnBeginMatchResult -= BeginMatchResult;
            GameHostService.OnBeginMatchResult += BeginMatchResult;
            await GameHostApiCtrl.Current!.BeginMatch1();
        });
    }

    public static void BeginMatchResult(object? sender, MatchResult result)
    {
        if (MatchingPanel is { IsDestroyed: false } open)
            open.Close();
        MatchingPanel = null;
        if (result.RtnCode == Found)
            StartBattle(result);
        else
        {
            Mini.Success("匹配失败：{0}", result.RtnCode);
            UITools.DisplayPopInfo($"匹配失败：{result.RtnCode}");
        }
    }

    public static void StartBattle(MatchResult result)
    {
        var isA = result.PlayerA!.Uid == GameHostApiCtrl.Current!.Root!.Uid;
        if (isA)
            StartBattle(result.RInfo!, result.PlayerA, result.TeamA!, result.PlayerB!, result.TeamB!);
        else
            StartBattle(result.RInfo!, result.PlayerB!, result.TeamB!, result.PlayerA, result.TeamA!);
    }

    internal static void StartBattle(RoomInfo room, RoomPlayerInfo me, ClientTeamInfo team, RoomPlayerInfo rival, ClientTeamInfo rivalTeam)
    {
        var uid = rival.Uid.ToString(CultureInfo.InvariantCulture);
        Task<int>? money = null;
        var order = BattleWarp.CreatePVPBattle(
            team, rivalTeam, room, me, rival, isWin => Reward(isWin, money!, uid, team, rivalTeam).CatchAndLog());
        order.Decided = (_, _) => money = GameHostApiCtrl.Current!.GainDailyMoney(DailyMoney);
        GameEventManager.Instance.Send(ClientEventID.OnStartRankBattle, uid, team);
        GameEventManager.Instance.Send(ClientEventID.BattleStart, order);
    }

    /// <summary>Opens a room in which the player and his opponent choose their cards.</summary>
    public static void OpenMatchRoom() => UITools.BlockUIConnectTask(static async () =>
    {
        var api = GameHostApiCtrl.Current!;
        var answer = await api.CreateSPvpMatchRoom(new() { CreatorName = api.Root!.Name });
        if (answer.Code == ServerCode.OK)
            await DoJoinRoom(answer.Info, isPvp: true);
        else
            UITools.DisplayPopInfo(answer.Msg, PopKind.Refusal);
    });

    public static async Task DoJoinRoom(RoomInfo? roomInfo, bool isPvp)
    {
        var api = GameHostApiCtrl.Current!;
        var player = api.Root!;
        await Frame.Wait(0.01f);
        if (roomInfo?.EndPoint is null)
        {
            UITools.DisplayPopInfo("找不到此房间！");
            return;
        }
        var team = new ClientTeamInfo();
        foreach (var card in player.GameCards)
        {
            var level = card.Gamecard is { } row ? player.GetCurLevel(row) : 0;
            if (level < 1)
                continue;
            if (card.Gamecard!.Type == GameCardType.HERO)
                team.Roles.Add(new(card.Key, level));
            else if (card.Gamecard.Type == GameCardType.SKILL)
                team.Cards.Add(new(card.Key, level));
        }
        UIManager.Instance.ShowWindow<RankPickPanel>()?.Init(
            roomInfo, new() { Uid = api.Uid, Name = player.Name, Avata = "头像", Data = team }, isPvp);
    }

    private static async Task Reward(bool isWin, Task<int> dailyMoney, string rival, ClientTeamInfo team, ClientTeamInfo rivalTeam)
    {
        var api = GameHostApiCtrl.Current!;
        var (money, score) = (0, 0);
        await UITools.Covered(async () =>
        {
            money = await dailyMoney;
            score = (await api.GetOrCreateRankUser()).Score;
            await Frame.Wait(0.2f);
        });
        GameEventManager.Instance.Send(ClientEventID.OnRankBattleFinish, rival, isWin, team, rivalTeam);
        // The host has given it with the victory.
        if (isWin)
            await UITools.ShowBonusPanelAsync(BonusHelper.ConvertToShowInfoList(KeyValuesBean.GetString("win_rank")));
        UITools.ShowConfirmBox(isWin
            ? $"论剑胜利，获得了金钱x{money}！论剑分上升至<color=green>{score}</color>"
            : $"论剑失败，获得了金钱x{money}！论剑分下降至<color=red>{score}</color>");
    }
}

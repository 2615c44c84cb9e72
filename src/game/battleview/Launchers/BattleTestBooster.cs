using K7.BattleSystem.ServerShared;

namespace K7.BattleGUI;

/// <summary>
/// Any battle that has a key. It brings a field and, for who wants a battle at once, the battle screen. F1 shows the cards of the left
/// side, F2 those of the right one.
/// </summary>
public sealed class BattleTestBooster : BattleTestLauncher
{
    private const int SeatsInTower = 100;

    /// <summary>Enemies of a journey are as strong as it is far; here it has just begun.</summary>
    private const string Journey = "Round#1,DefaultLv#10";

    private Task? opening;

    /// <summary>A battle begins with the scene.</summary>
    public bool m_IsDebugMode;

    public string _battleKey = "BattleTest";
    public bool _isManualStart;

    public void SetBattleKey(string key) => _battleKey = key;

    /// <summary>The player has the left side against the game, and says when it begins.</summary>
    public void SetManualStartMode() => (_isManualStart, m_IsTestLeftSide, m_IsEnemyAI) = (true, true, true);

    /// <summary>Ends when everything is there, and the battle has begun if it begins by itself.</summary>
    public Task Open()
    {
        return opening ??= Load();

        async Task Load()
        {
            await LoadField(Field);
            if (!m_IsDebugMode || _isManualStart)
                return;
            await LoadScreen();
            StartBattle();
        }
    }

    public override void StartBattle() => StartBattle(GetTestTeamInfos());

    public void StartBattle((ClientTeamInfo Left, ClientTeamInfo Right) teams)
    {
        var screen = PrepareAnew(teams.Left, teams.Right);
        if (PlayWaitingRecord(screen))
            return;
        screen.StartBattle(_battleKey, Journey).CatchAndLog();
        TestTimeScale();
    }

    public void StartInfiniteTowerBattle(ClientTeamInfo player, string floorKey)
    {
        (m_ConfigAsset ??= new()).SubRoleLimit = SeatsInTower;
        Prepare(player, new() { TeamId = 1, IsAI = true }).StartBattle("BattlePve#InfiniteTower:" + floorKey, "").CatchAndLog();
    }

    /// <param name="controlTeamId">The side from which it is watched.</param>
    public void StartRecord(byte[] recordData, int controlTeamId)
    {
        var screen = BattleView.I!;
        screen.InitPanels();
        screen.SetBattleConfig(m_ConfigAsset);
        screen.PlayRecord(recordData, controlTeamId).CatchAndLog();
    }

    /// <summary>Battles against the game's enemies bring these along, so the other side begins without anybody.</summary>
    public (ClientTeamInfo Left, ClientTeamInfo Right) GetTestTeamInfos() => (
        LeftTeam(), _battleKey is "BattleTest" or "BattlePvp" or "BattleLeitai" or "BattleLeitaiPractice" ? RightTeam() : new() { TeamId = 1, IsAI = true });

    /// <summary>Shows an effect too small to be seen, so that it is there at once when somebody needs it.</summary>
    public async Task CacheEffect(string eftPath)
    {
        await Frame.Next();
        if (World.Assets.Get<SceneObject>("Assets/BuildSource/" + eftPath) is not { } template)
            return;
        var effect = template.Instantiate();
        effect.Transform.LocalScale = Vector3.Zero;
        await Frame.Next();
        effect.Destroy();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Open().CatchAndLog();
    }

    protected override void OnUpdate()
    {
        if (Input.WasReleased(Key.F1))
            BattleView.I?.ChangeControlSide(true);
        else if (Input.WasReleased(Key.F2))
            BattleView.I?.ChangeControlSide(false);
    }
}

/// <summary>Who fights in a test battle, with the levels at the same places.</summary>
public sealed class BattleTestTeamSelection : Component
{
    public string[] m_MyRole = ["shi_pan", "mo_zhezhi", "qi_ye", "wen_sheng"];
    public int[] m_MyRoleLevel = [10, 10, 10, 10];
    public string[] m_MyCard = ["huichun", "fenghuo", "polu", "qingxin"];
    public int[] m_MyCardLevel = [1, 1, 1, 1];
    public string[] m_EnemyRole = ["pei_jiujin", "yan_zhu", "lu_xiaoman", "ji_hanyan"];
    public int[] m_EnemyRoleLevel = [10, 10, 10, 10];
    public string[] m_EnemyCard = ["huichun", "fenghuo", "polu", "qingxin"];
    public int[] m_EnemyCardLevel = [1, 1, 1, 1];

    public void ChooseMine(ClientTeamInfo team)
    {
        (m_MyRole, m_MyRoleLevel) = ([.. team.Roles.Select(static role => role.RoleKey!)], [.. team.Roles.Select(static role => role.Level)]);
        (m_MyCard, m_MyCardLevel) = ([.. team.Cards.Select(static card => card.CardKey!)], [.. team.Cards.Select(static card => card.Level)]);
    }
}

using K7.Battle.FakeBattleServer;
using K7.BattleSystem.ServerShared;

namespace K7.BattleGUI;

/// <summary>
/// Starts battles on the open battle screen, without a player or the rest of the game. F1 shows the cards of the left side, F2 those of
/// the right one.
/// </summary>
public sealed class BattleTestBooster : Component
{
    /// <summary>The preference that names a replay. The next start shows it in place of a battle, once.</summary>
    public const string READY_PLAY_RECORD = "Ready_Play_Record";

    public BattleTestTeamSelection m_TeamSelection = null!;

    /// <summary>The player has the left side.</summary>
    public bool m_IsTestLeftSide = true;

    /// <summary>The game plays the other side.</summary>
    public bool m_IsEnemyAI = true;

    public string _battleKey = "BattleTest";

    public void SetBattleKey(string key) => _battleKey = key;

    public void StartBattle() => StartBattle(GetTestTeamInfos());

    public void StartBattle((ClientTeamInfo Left, ClientTeamInfo Right) teams)
    {
        var screen = BattleView.I!;
        FakeLogicV2.Instance.Init();
        screen.InitPanels();
        screen.CreateTeam(teams.Left, teams.Right);
        var name = World.Preferences.GetText(READY_PLAY_RECORD);
        if (string.IsNullOrEmpty(name))
        {
            screen.StartBattle(_battleKey, "").CatchAndLog();
            return;
        }
        World.Preferences.Set(READY_PLAY_RECORD, "");
        if (RecordData.GetRecordBytes(name) is { } data)
            screen.PlayRecord(data, 0).CatchAndLog();
    }

    /// <summary>Once more from the beginning.</summary>
    public void ResetBattle()
    {
        BattleView.I!.EndBattle();
        StartBattle();
    }

    /// <summary>Battles against the game's enemies bring these along, so the other side begins without anybody.</summary>
    public (ClientTeamInfo Left, ClientTeamInfo Right) GetTestTeamInfos()
    {
        var chosen = m_TeamSelection;
        var isDuel = _battleKey is "BattleTest" or "BattlePvp" or "BattleLeitai" or "BattleLeitaiPractice";
        return (
            Team(0, m_IsEnemyAI && !m_IsTestLeftSide, chosen.m_MyRole, chosen.m_MyRoleLevel, chosen.m_MyCard, chosen.m_MyCardLevel),
            isDuel
                ? Team(1, m_IsEnemyAI && m_IsTestLeftSide, chosen.m_EnemyRole, chosen.m_EnemyRoleLevel, chosen.m_EnemyCard, chosen.m_EnemyCardLevel)
                : new() { TeamId = 1, IsAI = true });
    }

    protected override void OnUpdate()
    {
        if (Input.WasReleased(Key.F1))
            BattleView.I?.ChangeControlSide(true);
        else if (Input.WasReleased(Key.F2))
            BattleView.I?.ChangeControlSide(false);
    }

    private static ClientTeamInfo Team(int id, bool isAI, string[] roles, int[] roleLevels, string[] cards, int[] cardLevels) => new()
    {
        TeamId = id,
        IsAI = isAI,
        Roles = [.. roles.Select((key, at) => new ClientRoleInfo(key, roleLevels[at]))],
        Cards = [.. cards.Select((key, at) => new ClientCardInfo(key, cardLevels[at]))],
    };
}

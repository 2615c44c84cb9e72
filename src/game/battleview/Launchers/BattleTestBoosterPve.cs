/*
 * Starts a test battle in which the left team comes from the selection and the enemies travel as
 * text inside the battle's key. A waiting replay takes the battle's place; otherwise Begin starts
 * the battle and then sets its speed.
 */
using K7.BattleSystem.ServerShared;

namespace K7.BattleGUI;

/// <summary>A team against enemies who are written into the battle's key: "shanfei_dao--1||shanfei_gong--2|-|huichun--1".</summary>
public sealed class BattleTestBoosterPve : BattleTestLauncher
{
    public override void StartBattle() => StartBattle(GetTestTeamInfos());

    public void StartBattle((ClientTeamInfo Left, string Enemies) teams)
    {
        var screen = PrepareAnew(teams.Left, new() { TeamId = 1, IsAI = true });
        if (!PlayWaitingRecord(screen))
            Begin(screen, "BattlePve#test:" + teams.Enemies).CatchAndLog();
    }

    public (ClientTeamInfo Left, string Enemies) GetTestTeamInfos()
    {
        var chosen = m_TeamSelection;
        return (LeftTeam(), $"{Join(chosen.m_EnemyRole, chosen.m_EnemyRoleLevel)}|-|{Join(chosen.m_EnemyCard, chosen.m_EnemyCardLevel)}");

        // Pairs by position: keys a, b with levels 1, 2 give "a--1||b--2". Too few levels throw.
        static string Join(string[] keys, int[] levels) => string.Join("||", keys.Select((key, at) => $"{key}--{levels[at]}"));
    }

    private async Task Begin(BattleView screen, string key)
    {
        await screen.StartBattle(key, "");
        // The speed is set only once the start has completed and this wait is over.
        await Frame.Wait(1);
        TestTimeScale();
    }
}

/*
 * Gives test launchers what they share: teams built from a selection, music, a reset button, a
 * change of sides and a chosen speed. A subclass's StartBattle prepares the screen and asks
 * PlayWaitingRecord first; only when that returns false does it start a battle of its own.
 * BattleTestBoosterPve does so with the left team and enemies written into the key. Everything
 * acts on the one open BattleView.
 */
using K7.BattleSystem.ServerShared;

namespace K7.BattleGUI;

/// <summary>Battles between teams that developers put together.</summary>
public abstract class BattleTestLauncher : BattleLauncher
{
    /// <summary>The preference that names a replay. The next start shows it in place of a battle, once.</summary>
    public const string READY_PLAY_RECORD = "Ready_Play_Record";

    private static readonly string[] musics = ["dravik/battle.mp3", "dravik/battle2.mp3", "dravik/battle3.mp3", "dravik/battle4.mp3"];

    public BattleTestTeamSelection m_TeamSelection = null!;
    public Button? m_ResetButton;
    public Button? m_ChangeControlButton;

    /// <summary>The player has the left side.</summary>
    public bool m_IsTestLeftSide = true;

    /// <summary>The game plays the other side.</summary>
    public bool m_IsEnemyAI = true;

    /// <summary>
    /// Read when TestTimeScale runs, so a change during a battle needs another call.
    /// </summary>
    public TimeScaleKey m_TimeScaleKey = TimeScaleKey.X1;

    public static string GetRandomBattleBGM() => musics[Random.Shared.Next(musics.Length)];

    /// <summary>Once more from the beginning.</summary>
    public void ResetBattle()
    {
        // The running battle ends first. StartBattle is the subclass's own, and LeftTeam and
        // RightTeam read the selection anew, so changed teams count from here.
        BattleView.I!.EndBattle();
        StartBattle();
    }

    /// <summary>
    /// X1 and any value not listed give normal speed. Without a battle screen nothing happens.
    /// </summary>
    public void TestTimeScale() => BattleView.I?.SetTimeScale(
        m_TimeScaleKey switch { TimeScaleKey.X0_1 => 0.1f, TimeScaleKey.X0_2 => 0.2f, TimeScaleKey.X0_5 => 0.5f, TimeScaleKey.X2 => 2, _ => 1 }, false);

    protected override void OnWake()
    {
        // Either button may be missing; then its handler is simply not set.
        m_ResetButton?.Clicked = ResetBattle;
        // The screen is looked up at the click, not now, so it may open after this component
        // wakes.
        m_ChangeControlButton?.Clicked = static () => BattleView.I!.ChangeControlSide(!BattleView.I.IsControllingLeftSide);
    }

    /// <summary>
    /// Begins only the music. A subclass that overrides this must call it to keep the music, and
    /// must start its battle itself.
    /// </summary>
    protected override void OnStart() => PlayMusic(GetRandomBattleBGM());

    /// <returns>Whether a replay was waiting, and begins now.</returns>
    protected bool PlayWaitingRecord(BattleView screen)
    {
        var name = World.Preferences.GetText(READY_PLAY_RECORD);
        if (string.IsNullOrEmpty(name))
            return false;
        // Cleared before the record is read, so the name is used up even when no data is found for
        // it.
        World.Preferences.Set(READY_PLAY_RECORD, "");
        // Watched from team 0, the left side.
        if (RecordData.GetRecordBytes(name) is { } data)
            screen.PlayRecord(data, 0).CatchAndLog();
        return true;
    }

    /// <summary>
    /// The game plays at most one side: with both flags true the left is the player's and the right
    /// the game's; without m_IsEnemyAI neither is the game's.
    /// </summary>
    protected ClientTeamInfo LeftTeam() => Team(
        0, m_IsEnemyAI && !m_IsTestLeftSide, m_TeamSelection.m_MyRole, m_TeamSelection.m_MyRoleLevel, m_TeamSelection.m_MyCard, m_TeamSelection.m_MyCardLevel);

    protected ClientTeamInfo RightTeam() => Team(
        1, m_IsEnemyAI && m_IsTestLeftSide, m_TeamSelection.m_EnemyRole, m_TeamSelection.m_EnemyRoleLevel, m_TeamSelection.m_EnemyCard, m_TeamSelection.m_EnemyCardLevel);

    /// <summary>
    /// Levels are matched by position: surplus levels are ignored, while a key without a level
    /// throws.
    /// </summary>
    private static ClientTeamInfo Team(int id, bool isAI, string[] roles, int[] roleLevels, string[] cards, int[] cardLevels) => new()
    {
        TeamId = id,
        IsAI = isAI,
        Roles = [.. roles.Select((key, at) => new ClientRoleInfo(key, roleLevels[at]))],
        Cards = [.. cards.Select((key, at) => new ClientCardInfo(key, cardLevels[at]))],
    };
}

/// <summary>How quickly a test battle passes.</summary>
public enum TimeScaleKey
{
    X0_1,
    X0_2,
    X0_5,
    X1,
    X2,
}

/// <summary>A team against enemies who are written into the battle's key: "shanfei_dao--1||shanfei_gong--2|-|huichun--1".</summary>
public sealed class BattleTestBoosterPve : BattleTestLauncher
{
    public override void StartBattle() => StartBattle(GetTestTeamInfos());

    public void StartBattle((ClientTeamInfo Left, string Enemies) teams)
    {
        var screen = PrepareAnew(teams.Left, new() { TeamId = 1, IsAI = true });
        // False means that no replay was waiting, so the battle itself has to begin.
        if (!PlayWaitingRecord(screen))
            Begin(screen, "BattlePve#test:" + teams.Enemies).CatchAndLog();
    }

    public (ClientTeamInfo Left, string Enemies) GetTestTeamInfos()
    {
        var chosen = m_TeamSelection;
        return (LeftTeam(), $"{Join(chosen.m_EnemyRole, chosen.m_EnemyRoleLevel)}|-|{Join(chosen.m_EnemyCard, chosen.m_EnemyCardLevel)}");

        static string Join(string[] keys, int[] levels) => string.Join("||", keys.Select((key, at) => $"{key}--{levels[at]}"));
    }

    private async Task Begin(BattleView screen, string key)
    {
        await screen.StartBattle(key, "");
        await Frame.Wait(1);
        TestTimeScale();
    }
}

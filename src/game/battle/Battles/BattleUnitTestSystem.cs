/*
 * Builds a small battle in the background and keeps an eye on one of its roles. StartUnitTest
 * starts two independent tasks: one creates the teams and roles once, the other looks at the
 * battle at intervals and publishes what it finds in Watched. Both hold the battle task's Gate
 * while they touch the battle, so neither meets a pass half done. The remaining methods hand
 * single steps on to BattleLogic or TeamHelper.
 */
namespace K7.BattleSystem;

/// <summary>Sets up a battle by hand, step by step, for those who want to watch a single thing.</summary>
public sealed class BattleUnitTestSystem(BattleInstance battle)
{
    private const int WATCH_MS = 50;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleUnitTestSystem");

    /// <summary>The left side's first hero, as long as the battle runs.</summary>
    public BattleRoleInstance? Watched { get; private set; }

    /// <summary>Two sides with a few heroes, while the battle runs.</summary>
    public void StartUnitTest()
    {
        Start(() =>
        {
            lock (battle.GetTask().Gate)
                Run();
            return Task.CompletedTask;
        });
        Start(Update);
    }

    /// <summary>
    /// Nobody awaits the task, so an exception is logged here or it would go unnoticed.
    /// </summary>
    private static void Start(Func<Task> part) => Task.Run(async () =>
    {
        try
        {
            await part();
        }
        catch (Exception e)
        {
            logger.Error(e, "BattleUnitTestSystem异常");
        }
    });

    private async Task Update()
    {
        while (true)
        {
            await Task.Delay(WATCH_MS);
            lock (battle.GetTask().Gate)
            {
                // Null until the other task has made the team and its first role. The first look
                // that finds the battle paused clears Watched and ends this loop for good.
                Watched = battle.IsPause ? null : GetTeam(0)?.RoleList.FirstOrDefault();
                if (battle.IsPause)
                    return;
            }
        }
    }

    private void Run()
    {
        var (left, right) = (battle.TeamHelper.CreateTeam(0, false), battle.TeamHelper.CreateTeam(1, false));
        // The cast gives the list its element type, so that new(-3, 0) becomes a Vector2. Left
        // gets two heroes, right one.
        foreach (var (team, key, at) in ((BattleTeamInstance, string, Vector2)[])[(left, "负白", new(-3, 0)), (right, "负白", new(3, 0)), (left, "玉尺", new(-2, 3))])
        {
            var role = CreateRole(key, 1, team, at, isAlive: true);
            Mini.ThrowIfFalse(role.Key == key, "角色不符：" + key);
        }
    }

    public BattleTeamInstance? GetTeam(int teamId) => battle.TeamHelper.GetTeam(teamId);

    public BattleRoleInstance CreateRoleCard(string roleKey, int level, BattleTeamInstance team) =>
        BattleLogic.CreateRoleCard(battle, roleKey, level, team);

    /// <summary>
    /// Takes no lock here: a caller from outside the battle's passes holds the Gate, as
    /// StartUnitTest does around Run.
    /// </summary>
    public BattleRoleInstance CreateRole(string roleKey, int level, BattleTeamInstance team, Vector2 pos, bool isAlive) =>
        BattleLogic.CreateRole(battle, roleKey, level, team, pos.x, pos.y, isAlive);

    public BattleCardInstanceBase? CreateFuncCard(string cardKey, int level, BattleTeamInstance team) =>
        BattleLogic.CreateFuncCard(battle, cardKey, level, team);

    public void PlayRoleSubCard(BattleTeamInstance team, string roleKey, Vector2 pos) => BattleLogic.PlayRoleSubCard(team, roleKey, pos.x, pos.y);

    public void PlayRoleAoyiCard(BattleTeamInstance team, string roleKey, Vector2 pos) => BattleLogic.PlayRoleAoyiCard(team, roleKey, pos.x, pos.y);
}

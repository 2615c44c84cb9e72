using KXFrameWork.Rpc;

namespace Battle.Tests;

/// <summary>A field with two sides and nobody on it, where time passes when a test says so.</summary>
internal sealed class Arena
{
    private const float Pass = 0.02f;

    public Arena(int seed = 1)
    {
        GameContent.Load();
        Task = new(seed);
        Task.Init(GameContent.Field);
        Battle.TeamHelper.CreateTeam(0, false);
        Battle.TeamHelper.CreateTeam(1, false);
        Task.SetUp("BattlePvp", null, true);
        Task.StartBattle();
        Calls();
    }

    public BattleTask Task { get; }
    public BattleInstance Battle => Task.Battle;
    public BattleTeamInstance Left => Battle.TeamHelper.TeamList[0];
    public BattleTeamInstance Right => Battle.TeamHelper.TeamList[1];

    /// <summary>Somebody without skills, who stands and takes it.</summary>
    public BattleRoleInstance Role(BattleTeamInstance team, float x = 0, float y = 0, int hp = 1000, string key = "somebody", params (string Name, double Value)[] attributes)
    {
        var role = BattleRoleInstance.Create(Battle, team, key, 1, false, null, false);
        role.AddAttribute("maxhp", hp);
        foreach (var (name, value) in attributes)
            role.AddAttribute(name, value);
        Battle.RoleHelper.CreateRole(role, team, new Vector2(x, y));
        role.JoinBattle(false);
        return role;
    }

    /// <summary>Lets a role run a script.</summary>
    public void Run(BattleRoleInstance caster, BattleRoleInstance? target, string script, IBattleCastSource? source = null) =>
        SkillCastHelper.AddCmdToExecuteList(
            Battle, new BattleCastContext { CastRole = caster, TargetRole = target, CastSource = source, CardLevel = 1 }, script);

    public void Wait(float seconds)
    {
        for (var passed = 0f; passed < seconds - Pass / 2; passed += Pass)
        {
            Task.UpdateTimers(Pass);
            Task.Update(Pass);
        }
    }

    /// <summary>What the screen was told since the last time, without the syncs: "DoRoleStun", "DoLog" …</summary>
    public List<string> Calls()
    {
        var names = new List<string>();
        Task.ClientMsgQueue.Switch();
        while (!Task.ClientMsgQueue.Empty())
            names.Add(CallNames.Of(Task.ClientMsgQueue.Dequeue()));
        return names;
    }
}

internal static class CallNames
{
    static CallNames() => DorrinContext.Default.AddAssemblies("battle", typeof(BattleInstance).Assembly, typeof(ClientTeamInfo).Assembly);

    /// <summary>"DoBattleOver" of a call to the view.</summary>
    public static string Of(byte[] packed) => MethodPacker.UnPack(null, packed).Method.Split('.')[^1];
}

namespace K7.BattleSystem;

public sealed partial class BattleInstance
{
    /// <summary>Runs "start" of a script, which may ask for more through <see cref="BattleLogic"/>.</summary>
    public void StartLuaScript(string? luaScript)
    {
        if (!string.IsNullOrEmpty(luaScript))
            Solo<IBattleLuaRuntime>.One?.LoadLua(luaScript, "start", new() { ["battle"] = this });
    }

    /// <summary>Calls back once, as soon as the battle has lasted so long.</summary>
    public void AddTimerTrigger(float executeTime, Action? callback) =>
        WaitFor(() => BattleTime >= executeTime, callback);

    /// <summary>Calls back once, as soon as the condition holds between the first roles of both sides.</summary>
    public void AddConditionTrigger(string condition, int srcTeamId, int tarTeamId, Action? callback) =>
        AddConditionTrigger(condition, TeamHelper.GetTeam(srcTeamId)!, TeamHelper.GetTeam(tarTeamId)!, callback);

    public void AddConditionTrigger(string condition, BattleTeamInstance srcTeam, BattleTeamInstance tarTeam, Action? callback) =>
        WaitFor(
            () => srcTeam.RoleList.Count > 0 && tarTeam.RoleList.Count > 0 && BattleConvertor.CheckCondition(this, new()
            {
                CastRole = srcTeam.RoleList[0],
                TargetRole = tarTeam.RoleList[0],
                Condition = condition,
                IgnoreTrigger = true,
            }),
            callback);

    private void WaitFor(Func<bool> hasCome, Action? callback)
    {
        UpdateAction += Check;

        void Check(float dt)
        {
            if (IsInBulletTime() || !hasCome())
                return;
            UpdateAction -= Check;
            callback?.Invoke();
        }
    }
}

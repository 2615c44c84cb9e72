namespace K7.BattleSystem;

public sealed partial class BattleRoleInstance
{
    /// <summary>Joins its team, on the bench or in the fight.</summary>
    public void JoinBattle(bool isOnBeach)
    {
        Stat.Reset();
        Talent.InitTriggers();
        Team.RoleList.Add(this);
        Team.AliveRoleList.Add(this);
        if (isOnBeach)
        {
            SitDown();
            if (!Stat.IsDead)
                Stat.RoleState = BattleRoleState.OnBench;
            return;
        }
        if (!Stat.IsDead)
            Stat.RoleState = BattleRoleState.IsFighting;
        Team.FightingRoleList.Add(this);
    }

    /// <summary>Goes to its place on the bench. There are only so many: the last is shared.</summary>
    internal void SitDown()
    {
        var seat = Math.Clamp(Team.RoleList.IndexOf(this), 0, Team.BenchPosition.Length - 1);
        Transform.PositionVec3 = Team.BenchPosition[seat];
        Transform.Rotation = QuaternionServer.Euler(Team.BenchRotation[seat]);
        Movement.SyncPositionToPlugin();
    }

    /// <summary>Appears on the field for a while.</summary>
    /// <param name="startHeight">It falls from there, and can't act until it has landed and <paramref name="blockDuration"/> is over.</param>
    /// <param name="attrDict">Whose attributes it has, if not its own.</param>
    public void SummonInBattle(
        Vector2 pos, float lifeTime, float startHeight, float landDuration, float blockDuration, bool isRandomPos, BattleRoleAttrDict? attrDict)
    {
        _battle.RoleHelper.CreateRole(this, Team, isRandomPos ? Near(pos) : pos);
        Transform.PositionVec3.y += startHeight;
        Stat.SetBlock(landDuration + blockDuration, true, false);
        if (attrDict is not null)
            Attr.AttrDic = attrDict;

        Stat.Reset();
        Talent.InitTriggers();
        (Stat.RoleState, Stat.IsSummon, Stat.LifeTimer) = (BattleRoleState.IsFighting, true, lifeTime);
        Team.RoleList.Add(this);
        Team.AliveRoleList.Add(this);
        Team.FightingRoleList.Add(this);
        AI.SearchNewEnemy();
        if (landDuration > 0)
            Fall(startHeight / landDuration);
    }

    /// <summary>What its team's orb does for a summon. The screen has to know it by then.</summary>
    public void TakeSummonBonuses()
    {
        GrowIfThird();
        Team.GiveAll([this], "同调珠白刃");
    }

    /// <summary>Is put on the field, where it belongs to nobody and can't be fought.</summary>
    public void SummonItemInBattle(Vector2 pos, float lifeTime, bool isRandomPos)
    {
        _battle.RoleHelper.CreateRole(this, Team, isRandomPos ? Near(pos) : pos);
        Talent.InitTriggers();
        (Stat.LifeTimer, Stat.IsSummon, Stat.Hp, Stat.IsNeutral) = (lifeTime, true, 1, true);
    }

    private Vector2 Near(Vector2 pos) =>
        pos + new Vector2((float)BattleTools.GetRandom(-1, 1, _battle.Random), (float)BattleTools.GetRandom(-1, 1, _battle.Random));

    private void Fall(float speed)
    {
        IObservableAction? falling = null;
        falling = _battle.BattleObservable.Interval(0, dt =>
        {
            Transform.PositionVec3.y = MathF.Max(0, Transform.PositionVec3.y - speed * dt);
            if (Transform.PositionVec3.y == 0)
                falling!.Dispose();
        });
    }

    /// <summary>With an orb of its team, every third summon is a giant.</summary>
    private void GrowIfThird()
    {
        const string Orb = "同调珠分神";
        if (!Team.ValueDict.ContainsKey(Orb) || !Team.CountsTo(3, Orb))
            return;
        _battle.View.RoleSetScale(this, "2");
        if (ConfigTable.Get<BattleRoleBean>(Key) is { } row)
            AddAttribute("maxhp", (int)(row.GetMaxHp(Level) * 0.5f));
        Stat.Reset();
        Buff.AddBuff("攻速提升", Forever, 50, Level, Team.CardSystem.VirtualCaster, false);
    }
}

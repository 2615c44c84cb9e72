namespace K7.BattleSystem;

/// <summary>Counts down the lines of all scripts and runs those that are due, in the order in which they were queued.</summary>
public sealed class BattleCommandSystem(BattleInstance battle) : BattleSystemBase(battle)
{
    /// <summary>Ten times what large fights need. Scripts that set each other off end there.</summary>
    internal const int MostWaiting = 1000;

    private readonly List<BattleCmdInstance> waiting = [];
    private readonly List<BattleCmdInstance> due = [];
    private bool stopped;

    /// <exception cref="InvalidOperationException">Too many wait already.</exception>
    public void AddSkillCmd(BattleCmdInstance line)
    {
        if (waiting.Count == MostWaiting)
            throw new InvalidOperationException($"等着的指令超过{MostWaiting}条");
        if (line.Cast.CastSource is { } source)
            line.Cast.CastSourceUniqueKey = source.Key + _battle.GetTask().PassTime.Ticks.GetHashCode().Text();
        waiting.Add(line);
    }

    public void OnUpdate(float dt)
    {
        if (stopped)
            return;
        var frozen = _battle.IsInBulletTime();
        foreach (var line in waiting)
        {
            if (line.IsCanceled || frozen && !line.Cast.RunInBulletTime)
                continue;
            line.Cast.Timer -= dt;
            if (line.Cast.Timer <= 0)
                due.Add(line);
        }
        ExecuteCmdQueue();
        waiting.RemoveAll(static line => line.IsCanceled || line.IsExecuted);
    }

    /// <summary>What these lines queue themselves waits for the next pass.</summary>
    private void ExecuteCmdQueue()
    {
        foreach (var line in due)
            line.Execute();
        due.Clear();
    }

    /// <param name="needCheckCastSource">Leave the lines of <paramref name="castSource"/> alone.</param>
    public void CancelRoleSkillCmds(int roleId, bool needCheckCastSource, IBattleCastSource? castSource)
    {
        foreach (var line in waiting)
        {
            if (line.Cast.CastRole?.Id == roleId && !(needCheckCastSource && castSource is not null && line.Cast.CastSource == castSource))
                line.Cancel(true);
        }
    }

    /// <summary>Nothing runs from now on.</summary>
    public void Stop() => stopped = true;
}

/// <summary>A line of a script that waits for its time.</summary>
public sealed class BattleCmdInstance(BattleInstance battle, BattleCastContext cast)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleCmdInstance");

    public BattleCastContext Cast = cast;

    public bool IsCanceled { get; private set; }

    /// <summary>Whether the command has run, whatever came of it.</summary>
    public bool IsExecuted { get; private set; }

    public void Execute()
    {
        IsExecuted = true;
        try
        {
            SkillCastHelper.ExecuteCmd(battle, Cast, IsCanceled);
        }
        catch (Exception e)
        {
            logger.ErrorOnce((Cast.CastRole?.Key, Cast.CastSource?.Key) switch
            {
                ({ } role, { } source) => role + "释放的" + source + "存在异常！",
                ({ } role, null) => role + "释放的某技能存在异常！",
                (null, { } source) => source + "的指令存在异常！",
                _ => "执行了一个空的指令！",
            });
            logger.ErrorOnce("{0}", e.ToString());
        }
    }

    public void Cancel(bool cancel)
    {
        if (!Cast.CantCancel)
            IsCanceled = cancel;
    }
}

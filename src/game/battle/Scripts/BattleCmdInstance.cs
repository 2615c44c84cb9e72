namespace K7.BattleSystem;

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

/*
 * Takes script texts from parsing to execution. A text becomes a list of commands, kept in a
 * cache, and each command is handled by its statement type: a plain line is queued with the
 * battle's CommandSystem, a loop is unrolled into further texts, and a trigger is bound to the
 * caster. ExecuteCmd does the second half for a queued line: it checks the condition, fills in the
 * arguments, makes the command object and runs it.
 */
namespace K7.BattleSystem.Utility;

/// <summary>Turns scripts into lines that wait for their time and triggers that wait for their event, and runs a line.</summary>
public static class SkillCastHelper
{
    /// <summary>More than all content has; what repeats fill in makes a few more.</summary>
    private const int MostScripts = 20000;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("SkillCastHelper");
    /// <summary>
    /// The parsed lists are shared by all casts of the same text, so nobody may change them. A text
    /// that fails to parse isn't kept and is parsed again the next time.
    /// </summary>
    private static readonly MadeOfText<List<BattleCommand>> scripts = new(MostScripts, static text => BattleAssetUtility.DeserializeToCmdList(text, false)!);

    public static void AddCmdToExecuteList(BattleInstance battle, in BattleCastContext castContext, string? cmdInfo)
    {
        if (string.IsNullOrEmpty(cmdInfo))
            return;
        // Covers handling the lines as well as parsing them, so errors from loops and trigger
        // bindings are logged here too.
        try
        {
            AddCmdToExecuteList(battle, castContext, scripts[cmdInfo]);
        }
        catch (Exception e)
        {
            logger.ErrorOnce(
                "<color=cyan>{0}</color>的<color=yellow>{1}</color>无法解析！Exception:{2}", castContext.CastRole?.Key, castContext.CastSource?.Key, e);
            // Passed on to the caller after logging. Lines before the failing one are already
            // queued and stay so.
            throw;
        }
    }

    public static void AddCmdToExecuteList(BattleInstance battle, in BattleCastContext castContext, List<BattleCommand> cmdList)
    {
        foreach (var line in cmdList)
            TryAddLineToExecuteList(battle, castContext, line);
    }

    public static void TryAddLineToExecuteList(BattleInstance battle, in BattleCastContext castContext, BattleCommand cmd)
    {
        switch (cmd.SmType)
        {
            case BattleCommand.StatementType.SKILLCMD:
                AddLineToExecuteList(battle, castContext, cmd);
                break;
            case BattleCommand.StatementType.FOR:
                // A count of "3" takes the body three times, with [%i%] as 0, 1 and 2. The number
                // goes in before parsing, so it also replaces every [%i%] inside a nested loop,
                // and each pass is a text of its own in the cache.
                for (int i = 0, count = BattleNumbers.Int(cmd.For); i < count; i++)
                    AddCmdToExecuteList(battle, castContext, cmd.Val?.Replace("[%i%]", i.Text()));
                break;
            case BattleCommand.StatementType.TRIGGER:
                BindTriggers(battle, castContext, new(cmd.Trigger!, cmd.Cond, Body(cmd.Val ?? "")));
                break;
            // Has no effect by itself; lines after it are still handled.
            case BattleCommand.StatementType.END:
                break;
            default:
                logger.Error("{0}指令无法解析！", cmd.SmType);
                break;
        }
    }

    /// <summary>Puts a line among those to run. Its time is reckoned now, its condition and its arguments when it runs.</summary>
    public static void AddLineToExecuteList(BattleInstance battle, BattleCastContext castContext, BattleCommand cmd)
    {
        // The order matters: variables become numbers first, then the sum is worked out, and the
        // result is read as the time.
        castContext.Timer = BattleNumbers.Float(
            BattleConvertor.CalculateFields(BattleConvertor.ConvertRuntimeVar(battle, castContext, cmd.Time)));
        castContext.Condition = cmd.Cond;
        castContext.CmdKey = cmd.Key;
        castContext.CmdInfo = cmd.Cmd;
        // A missing value counts as false.
        castContext.RunInBulletTime = "true".Equals(cmd.RunInBulletTime, StringComparison.OrdinalIgnoreCase);
        battle.CommandSystem.AddSkillCmd(new(battle, castContext));
    }

    public static void BindTriggers(BattleInstance battle, in BattleCastContext castContext, BattleTriggerContext triggerContext)
    {
        var role = castContext.CastRole!;
        var trigger = new BattleTriggerInstance(battle, role, triggerContext, castContext.CastSource);
        // Runs at once and isn't kept with the role, since its event is already here.
        if (triggerContext.Key == BattleTriggerKey.Start)
            trigger.ExecuteTrigger(cantCancel: true);
        else if (triggerContext.Key.StartsWith(BattleTriggerInstance.TimerKey, StringComparison.Ordinal))
        {
            // Timer keys are matched by their beginning, so they may carry more behind it.
            trigger.StartTimer();
            role.Trigger.AddTimerTrigger(trigger);
        }
        else
            role.Trigger.AddStateTrigger(triggerContext.Key, trigger);
    }

    public static void ExecuteCmd(BattleInstance battle, in BattleCastContext castContext, bool isCancel)
    {
        // A line without argument text is dropped even if its command exists.
        if (isCancel || string.IsNullOrEmpty(castContext.CmdInfo) || !BattleConvertor.CheckCondition(battle, castContext))
            return;
        var arguments = CommandArguments.Of(castContext.CmdInfo).Fill(battle, castContext);
        // An unknown word throws here, at run time, and not when the line is queued.
        if (!SkillCmdManager.CmdDict.TryGetValue(castContext.CmdKey ?? "", out var type))
            throw new KeyNotFoundException($"没有指令“{castContext.CmdKey}”");
        ((SkillCmd)YamlHelper.Assign(type, arguments)).Execute(battle, castContext);
    }

    // Authors may write a trigger's lines into one: " - {…} - {…}". A minus sign behind a blank must not be taken for a line.
    internal static string Body(string text)
    {
        if (text.Contains('\n') || !text.Contains(" -"))
            return text;
        try
        {
            // Parsing is the test: what parses is left alone, and its result stays in the cache
            // for when the same text is run.
            _ = scripts[text];
            return text;
        }
        catch (Exception)
        {
            // " - {a} - {b}" becomes two lines, "- {a}" and "- {b}", behind a line break.
            return text.Replace(" -", "\n-");
        }
    }
}

/// <summary>A cast that a role has in mind: at somebody, or at a point.</summary>
public sealed class SkillCastAction
{
    public readonly BattleSkillInstance Skill;
    /// <summary>
    /// Stays zero for a cast at somebody, so look at TargetRole first.
    /// </summary>
    public readonly Vector2 TargetPos;
    /// <summary>
    /// Null means a cast at a point.
    /// </summary>
    public readonly BattleRoleInstance? TargetRole;

    public SkillCastAction(BattleSkillInstance skill, Vector2 targetPos) => (Skill, TargetPos) = (skill, targetPos);

    public SkillCastAction(BattleSkillInstance skill, BattleRoleInstance targetRole) => (Skill, TargetRole) = (skill, targetRole);
}

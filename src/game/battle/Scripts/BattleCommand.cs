using YamlDotNet.Serialization;

namespace K7.BattleSystem;

/// <summary>
/// A line of a skill script, with the members that authors write. A block holds its lines as text in <see cref="Val"/>.
/// </summary>
public sealed class BattleCommand
{
    public const string SKILLCMD = "SkillCmd";
    public const string FOR = "For";
    public const string TRIGGER = "Trigger";
    public const string END = "End";

    private static readonly List<string> statements = [SKILLCMD, FOR, TRIGGER, END];

    /// <summary>Run the block so many times.</summary>
    public string? For;

    /// <summary>Run the block whenever this happens to the role.</summary>
    public string? Trigger;

    /// <summary>Seconds from now.</summary>
    public string? Time;
    public string? Key;
    public string? RunInBulletTime;
    public string? Cond;

    /// <summary>The command's arguments, "{Src: target, Val: 100}".</summary>
    public string? Cmd;
    public string? Val;
    public string? End;

    [YamlIgnore]
    public StatementType SmType =>
        !string.IsNullOrEmpty(For) ? StatementType.FOR
        : !string.IsNullOrEmpty(Trigger) ? StatementType.TRIGGER
        : !string.IsNullOrEmpty(End) ? StatementType.END
        : StatementType.SKILLCMD;

    // Editors store these four with a line. They follow from the rest of it, so what is stored is read over.

    /// <summary>The kind of line as editors show it.</summary>
    public string EditorShowStatement { get => statements[(int)SmType]; set { } }

    public string? ForArgv { get => For; set { } }

    /// <summary>"timer" of "timer:2".</summary>
    public string? TriggerKey { get => Trigger?.Split(':')[0]; set { } }

    public string? TriggerArgv { get => Trigger?.Split(':') is [_, var argument, ..] ? argument : null; set { } }

    /// <summary>The command with its arguments; null while these depend on the battle.</summary>
    [YamlIgnore]
    public SkillCmd? CmdObj
    {
        get
        {
            if (string.IsNullOrWhiteSpace(Key) || string.IsNullOrWhiteSpace(Cmd) || !SkillCmdManager.CmdDict.TryGetValue(Key, out var type))
                return null;
            try
            {
                return (SkillCmd)YamlHelper.Assign(type, YamlRecords.Read<Dictionary<string, string>>(Cmd) ?? []);
            }
            catch (Exception)
            {
                return null;
            }
        }
    }

    /// <summary>This block with other lines.</summary>
    internal BattleCommand WithBody(string body)
    {
        var block = (BattleCommand)MemberwiseClone();
        block.Val = body;
        return block;
    }

    public static IEnumerable<string> GetAllCmdKeys() => SkillCmdManager.CmdDict.Keys;

    public static List<string> GetAllStatements() => statements;

    public enum StatementType
    {
        SKILLCMD = 0,
        FOR = 1,
        TRIGGER = 2,
        END = 3,
    }
}

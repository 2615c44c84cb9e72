namespace K7.BattleSystem;

/// <summary>
/// Scripts are stored with each block's lines as text within it. Editors show them flat: the block's line, its lines, an end.
/// </summary>
public static class BattleAssetUtility
{
    public const string AssetPath = "Assets/BuildSource/BattleAssets";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleAssetUtility");

    /// <summary>Null for a script without text.</summary>
    public static List<BattleCommand>? DeserializeToCmdList(string? cmds, bool isInEditor)
    {
        if (string.IsNullOrEmpty(cmds))
            return null;
        try
        {
            var lines = new List<BattleCommand>();
            foreach (var line in Read(cmds))
            {
                switch (line.SmType)
                {
                    case BattleCommand.StatementType.SKILLCMD:
                        lines.Add(line);
                        break;
                    case BattleCommand.StatementType.FOR or BattleCommand.StatementType.TRIGGER:
                        lines.Add(line);
                        if (isInEditor)
                        {
                            lines.AddRange(Read(line.Val ?? ""));
                            line.Val = null;
                        }
                        lines.Add(new() { End = "true" });
                        break;
                }
            }
            return lines;
        }
        catch (Exception e)
        {
            logger.ErrorOnce("{0} Exception:{1}", cmds, e);
            throw;
        }
    }

    public static string SerializeCmds(List<BattleCommand>? cmdList)
    {
        if (cmdList is null)
            return "";
        // A block that has its lines within it is one line of whatever it stands in.
        var stored = new List<BattleCommand>();
        var open = new Stack<(BattleCommand Block, List<BattleCommand> Outer)>();
        foreach (var line in cmdList)
        {
            switch (line.SmType)
            {
                case BattleCommand.StatementType.FOR or BattleCommand.StatementType.TRIGGER when string.IsNullOrEmpty(line.Val):
                    open.Push((line, stored));
                    stored = [];
                    break;
                case BattleCommand.StatementType.END:
                    if (!open.TryPop(out var ended))
                        break;
                    ended.Outer.Add(ended.Block.WithBody(Write(stored)));
                    stored = ended.Outer;
                    break;
                default:
                    stored.Add(line);
                    break;
            }
        }
        return Write(stored);
    }

    private static List<BattleCommand> Read(string text) => YamlRecords.Read<List<BattleCommand>>(text) ?? [];

    private static string Write(List<BattleCommand> lines) => YamlRecords.WriteLines(lines).TrimEnd('\n').TrimEnd('\r');
}

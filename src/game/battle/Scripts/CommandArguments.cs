namespace K7.BattleSystem.Utility;

/// <summary>
/// The arguments of a command as authors wrote them, "{Src: target, DamageVal: [&amp;[%dps%]*2&amp;]}". They are read once; what
/// runs often only fills in the variables.
/// </summary>
internal sealed class CommandArguments
{
    private static readonly MadeOfText<CommandArguments> known = new(20_000, static text => new(text));

    private readonly List<KeyValuePair<string, string>> members = [];

    public IReadOnlyList<KeyValuePair<string, string>> Members => members;

    private CommandArguments(string text)
    {
        // For the reader, variables would be lists: it sees a mark in place of each.
        var variables = new List<string>();
        var marked = new System.Text.StringBuilder();
        for (var at = 0; at < text.Length;)
        {
            var length = BattleConvertor.VariableLength(text.AsSpan(at));
            if (length == 0)
            {
                marked.Append(text[at++]);
                continue;
            }
            marked.Append(Mark(variables.Count));
            variables.Add(text.Substring(at, length));
            at += length;
        }
        foreach (var (name, value) in YamlRecords.Read<Dictionary<string, string?>>(marked.ToString()) ?? [])
        {
            var whole = value ?? "";
            for (var i = 0; i < variables.Count; i++)
                whole = whole.Replace(Mark(i), variables[i]);
            members.Add(new(name, whole));
        }
    }

    public static CommandArguments Of(string text) => known[text];

    public Dictionary<string, string> Fill(BattleInstance battle, in BattleCastContext cast)
    {
        var filled = new Dictionary<string, string>(members.Count);
        foreach (var (name, value) in members)
            filled[name] = BattleConvertor.CalculateFields(BattleConvertor.ConvertRuntimeVar(battle, cast, value));
        return filled;
    }

    private static string Mark(int variable) => $"\uE000{variable}\uE001";
}

/// <summary>The word that scripts call a command by.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KXSkillCmdAttribute(string caseName) : Attribute
{
    public readonly string caseName = caseName;
}

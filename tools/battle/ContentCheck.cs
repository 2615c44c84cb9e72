using System.Text.RegularExpressions;
using K7.BattleSystem.Utility;
using Texts;
using YamlDotNet.Core;

namespace BattleTool;

/// <summary>
/// Looks through the battles' content for what authors got wrong in its language: commands, arguments and variables that nobody
/// knows, scripts that can't run, texts that promise other numbers than the fight has. The content build knows the names of files and rows.
/// </summary>
internal sealed partial class ContentCheck(string content)
{
    private static readonly HashSet<string> tags =
        ["caster", "c", "caster_bind", "target", "t", "target_bind", "enemy", "e", "h", "parent", "p", "b_source", "c_minhp_teammate"];

    /// <summary>Their Tar is a role. Others have a place there, or what they bring.</summary>
    private static readonly HashSet<string> aimed = ["exchange_pos", "use_skill", "set_custom_val", "set_search_mode", "reset_search_mode", "set_taunt"];

    private static readonly HashSet<string> variables = [.. RuntimeVariables.Plain.Keys, .. RuntimeVariables.WithArgument.Keys, "i", "true", "false"];

    private readonly Problems problems = new();

    // Of the asset that is looked at.
    private string file = "", text = "";
    private bool isCard;

    /// <summary>Tells authors what is wrong; 1 if anything is.</summary>
    public static int Tell(string content)
    {
        try
        {
            var problems = new ContentCheck(content).Find();
            foreach (var problem in problems)
                Console.Error.WriteLine(problem);
            return problems.Count == 0 ? 0 : 1;
        }
        catch (InvalidDataException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    private IReadOnlyList<Problem> Find()
    {
        foreach (var role in All<RoleAsset>())
        {
            if (ConfigTable.Get<BattleRoleBean>(role.Key) is null)
                Wrong("", $"there is no row {role.Key} in BattleRoleBean.yaml", ConfigTable.GetAll<BattleRoleBean>().Select(row => row.PK));
            if (string.IsNullOrEmpty(role.SubSkill))
                Wrong("", $"without a SubSkill {role.Key} never comes onto the field");
            Skills(SkillType.SUB_SKILL, role.SubSkill);
            Skills(SkillType.DART_SKILL, role.DartSkill);
            Skills(SkillType.ATTACK, role.AttackSkills);
            Skills(SkillType.AUTO, role.AutoSkills);
            Skills(SkillType.AOYI, role.Aoyi);
        }
        foreach (var skill in All<SkillAsset>())
        {
            Scripts(skill.CastCmds, skill.HitEnemyCmds, skill.HitFriendCmds);
            Numbers(skill.Desc, ScriptsOf(skill));
        }
        foreach (var card in All<CardAsset>())
        {
            Scripts(card.PreCastCmds, card.CastCmds, card.HitEnemyCmds, card.HitFriendCmds);
            var scripts = card.CastCmds + card.HitEnemyCmds + card.HitFriendCmds;
            Numbers(card.Desc, scripts);
            if (ConfigTable.Get<Gamecard>(card.Key) is { Type: GameCardType.SKILL } && !WithBrought(scripts, []).Contains("custom_var:ka#", StringComparison.Ordinal))
                Wrong("CastCmds", $"{card.Key} does the same at every level; a number like [%custom_var:ka#{card.Key}%] grows with it");
        }
        foreach (var buff in All<BuffAsset>())
        {
            Scripts(buff.TriggerCmds);
            if (buff.MaxLevel < 1)
                Wrong("MaxLevel", "MaxLevel must be at least 1");
        }
        foreach (var talent in All<TalentAsset>())
            Scripts(talent.TriggerCmds);
        foreach (var rows in Directory.EnumerateFiles(Path.Combine(content, "Rows"), "*.yaml"))
        {
            Open(rows);
            Ends();
        }
        Road();
        Steps();
        return problems.All;
    }

    /// <summary>Players go on from floor to floor by their numbers.</summary>
    private void Road()
    {
        Open("Rows/InfiniteAreaBean.yaml");
        foreach (var area in ConfigTable.GetAll<InfiniteAreaBean>())
        {
            foreach (var (index, floor) in (area.Floors ?? []).Index())
            {
                if (floor.AreaId != area.Id || floor.AreaIndex != index + 1)
                    Wrong($"{{Id: \"{floor.Id}\"", $"floor {floor.Id} is number {index + 1} of area {area.Id}; its AreaId and AreaIndex say {floor.AreaId} and {floor.AreaIndex}");
                if (floor.GetBattleKeys().Length == 0)
                    Wrong($"{{Id: \"{floor.Id}\"", $"nobody waits on floor {floor.Id}");
                foreach (var card in (floor.CardBonus ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries))
                    if (!Cards().IsMatch(card))
                        Wrong($"{{Id: \"{floor.Id}\"", $"floor {floor.Id} gives \"{card}\", which should be a card and how many: polu#2");
            }
        }
    }

    /// <summary>What the host does when stories get somewhere.</summary>
    private void Steps()
    {
        var host = new HostContent(Path.Combine(content, "Host"));
        Open("Host/story.yaml");
        foreach (var step in host.StoryEffects.Values)
            foreach (var line in step.bonus.Split('\n', StringSplitOptions.RemoveEmptyEntries))
                if (!Gift().IsMatch(line))
                    Wrong(step.id, $"{step.id} gives \"{line}\", which should be \"Money,,200\" or \"Card,polu,2\"");
    }

    private void Open(string name) => text = File.ReadAllText(file = Path.Combine(content, name));

    private void Skills(SkillType type, params IEnumerable<string?> keys)
    {
        foreach (var key in keys)
            if (BattleAssetLoader.Get<SkillAsset>(key) is { } skill && skill.Type != type)
                Wrong(key!, $"{key} is of the type {skill.Type}, not {type}");
    }

    /// <summary>While one is looked at, what is wrong is wrong in its file.</summary>
    private IEnumerable<T> All<T>() where T : BattleAssetBase
    {
        foreach (var asset in BattleAssetLoader.GetAll<T>())
        {
            Open(Path.Combine(BattleAssetUtility.AssetPath, typeof(T).Name, $"{asset.Key}.yaml"));
            isCard = typeof(T) == typeof(CardAsset);
            foreach (Match variable in Variable().Matches(text))
                if (!variables.Contains(variable.Groups[1].Value))
                    Wrong(variable.Groups[1].Value, $"there is no variable {variable.Groups[1].Value}", variables);
            foreach (Match number in Compared().Matches(text))
                if (!BattleNumbers.TryFloat(number.Groups[1].Value, out _))
                    Wrong(number.Groups[1].Value, $"{number.Value} compares with what is no number");
            Ends();
            yield return asset;
        }
    }

    private void Ends()
    {
        foreach (Match open in Unclosed().Matches(text))
            WrongAt(open.Index, $"{open.Value} has no end; it is [%…%] or [&…&]");
    }

    /// <param name="word">What is wrong; it shows the line.</param>
    /// <param name="names">What it could have been.</param>
    private void Wrong(string word, string problem, IEnumerable<string>? names = null) => WrongAt(
        word == "" ? 0 : Regex.Match(text, $@"(?<!\w){Regex.Escape(word)}(?!\w)").Index, problem + (names is null ? "" : Hint.For(word, names)));

    private void WrongAt(int at, string problem) =>
        problems.Add(new(file, text.AsSpan(0, at).Count('\n') + 1, at - text.LastIndexOf('\n', Math.Max(0, at - 1))), problem);

    private void Numbers(string? told, string scripts)
    {
        var reckoned = SameNames(WithBrought(scripts, []));
        foreach (Match match in Reckoned().Matches(told ?? ""))
        {
            var formula = match.Groups[1].Success ? match.Groups[1].Value : match.Value;
            if (!reckoned.Contains(SameNames(formula)))
                Wrong("Desc", $"Desc tells {formula}, but no script reckons so");
        }
    }

    private void Scripts(params ReadOnlySpan<string> scripts)
    {
        var known = new HashSet<string>(tags);
        foreach (var script in scripts)
            Script(script, known);
    }

    private void Script(string? script, HashSet<string> known)
    {
        if (string.IsNullOrEmpty(script))
            return;
        foreach (var line in Read(script, static script => YamlRecords.Read<List<BattleCommand>>(script.Replace("[%i%]", "0"))) ?? [])
            // Null is a line with nothing behind its dash.
            Line(line ?? new() { Key = "-" }, known);
    }

    /// <summary>Null, and a mistake of the line that can't be read, if there is one.</summary>
    private T? Read<T>(string script, Func<string, T?> read) where T : class
    {
        try
        {
            return read(script);
        }
        catch (InvalidDataException e) when (e.InnerException is YamlException wrong)
        {
            Wrong(script.Split('\n').Take((int)wrong.Start.Line).Last().Trim(), $"the script can't be read: {wrong.GetBaseException().Message}");
            return null;
        }
    }

    private void Line(BattleCommand line, HashSet<string> known)
    {
        switch (line.SmType)
        {
            case BattleCommand.StatementType.TRIGGER:
                if (line.TriggerKey != BattleTriggerInstance.TimerKey && !BattleTriggerKey.All.Contains(line.Trigger!))
                    Wrong(line.Trigger!, $"there is no trigger {line.Trigger}", BattleTriggerKey.All);
                if (line.TriggerKey == BattleTriggerInstance.TimerKey && !string.IsNullOrEmpty(line.Cond))
                    Wrong(line.Trigger!, "nobody looks at the Cond of a timer: give one to the lines of its Val");
                Script(SkillCastHelper.Body(line.Val ?? ""), known);
                break;
            case BattleCommand.StatementType.FOR:
                if (int.TryParse(line.For, CultureInfo.InvariantCulture, out var rounds) && rounds > BattleCommandSystem.MostWaiting)
                    Wrong(line.For, $"For: {line.For} is more than {BattleCommandSystem.MostWaiting}, and runs no further");
                Script(line.Val, known);
                break;
            case BattleCommand.StatementType.SKILLCMD:
                Command(line, known);
                break;
        }
    }

    private void Command(BattleCommand line, HashSet<string> known)
    {
        var key = line.Key ?? "";
        if (!SkillCmdManager.CmdDict.TryGetValue(key, out var type))
        {
            Wrong(key, $"there is no command {key}", SkillCmdManager.CmdDict.Keys);
            return;
        }
        if (string.IsNullOrEmpty(line.Time) || string.IsNullOrEmpty(line.Cmd))
            Wrong(key, $"{key} needs Time and Cmd");
        var arguments = Read(line.Cmd ?? "", static text => CommandArguments.Of(text).Members.ToDictionary()) ?? [];
        foreach (var (name, value) in arguments)
        {
            if (type.GetProperty(name) is null)
                Wrong(name, $"{key} has no argument {name}", type.GetProperties().Select(property => property.Name));
            else if ((name is "Src" or "OverrideSrc" || name == "Tar" && aimed.Contains(key)) && value != "" && !known.Contains(value))
                Wrong(value, $"{key}: {value} names no role", known);
            else if (isCard && name == "Src" && value is "caster" or "c" && key is "shield" or "heal" or "buff" or "damage")
                Wrong(line.Cmd!, $"{key}: a card's caster isn't on the field; name the target, or c_minhp_teammate for the weakest of the team");
        }
        if (arguments.TryGetValue("SelRoleTag", out var chosen))
            known.Add(chosen);
    }

    private static string ScriptsOf(SkillAsset skill) => skill.CastCmds + skill.HitEnemyCmds + skill.HitFriendCmds;

    /// <summary>The scripts of a skill or a card, with those of the skills, effects and things on the field that they bring.</summary>
    private static string WithBrought(string scripts, HashSet<string> known) => scripts + string.Concat(
        Brought().Matches(scripts).Select(match => match.Groups[1].Value).Where(known.Add).Select(key => WithBrought(
            BattleAssetLoader.Get<BuffAsset>(key)?.TriggerCmds
            + (BattleAssetLoader.Get<SkillAsset>(BattleAssetLoader.Get<FieldItemAsset>(key)?.Skill ?? key) is { } skill ? ScriptsOf(skill) : ""), known)));

    /// <summary>A text speaks of the hero himself, and has other words for what belongs to him.</summary>
    private static string SameNames(string formula) => Whose().Replace(formula, "").Replace("%attr:", "%var:");

    [GeneratedRegex(@"^[\w/·-]+(#\d+)?$")]
    private static partial Regex Cards();

    [GeneratedRegex(@"^((Money|Gold),|[A-Z]\w+,[^,]+),\d+$")]
    private static partial Regex Gift();

    [GeneratedRegex(@"(?:Buff|SkillId|Tar): ([^,}]+)")]
    private static partial Regex Brought();

    [GeneratedRegex(@"\[&(?:@(?:round|floor)\()?(.+?)\)?&\]|\[%[^%]+%\]")]
    private static partial Regex Reckoned();

    [GeneratedRegex(@"(?<=%)\w+->")]
    private static partial Regex Whose();

    [GeneratedRegex(@"\[%(?:\w+->)?(\w+)[^%\]]*%\]")]
    private static partial Regex Variable();

    [GeneratedRegex(@"\[%(?![^%\n]*%\])[^\],}\n]*|\[&(?!.*&\]).*")]
    private static partial Regex Unclosed();

    [GeneratedRegex("""\[[<>]=?\]([^&|"'\[]+)""")]
    private static partial Regex Compared();
}

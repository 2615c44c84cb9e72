using System.Text.RegularExpressions;

namespace K7.BattleSystem;

/// <summary>
/// Looks through the loaded content for what authors got wrong: keys that lead nowhere, scripts that can't run, texts that
/// promise other numbers than the fight has.
/// </summary>
public static partial class BattleContentCheck
{
    private static readonly HashSet<string> tags =
        ["caster", "c", "caster_bind", "target", "t", "target_bind", "enemy", "e", "h", "parent", "p", "b_source", "c_minhp_teammate"];

    /// <summary>Each tells the file and what is wrong there.</summary>
    public static List<string> FindProblems()
    {
        var problems = new List<string>();
        foreach (var role in BattleAssetLoader.GetAll<RoleAsset>())
        {
            var file = At(role);
            Key<RoleModelAsset>(file, nameof(role.Model), role.Model);
            foreach (var skill in (string[])[role.SubSkill, role.DartSkill, .. role.AttackSkills, .. role.AutoSkills, .. role.Aoyi])
                Key<SkillAsset>(file, "skills", skill);
            foreach (var talent in role.Talents.Split(','))
                Key<TalentAsset>(file, nameof(role.Talents), talent);
            if (ConfigTable.Get<BattleRoleBean>(role.Key) is null)
                problems.Add($"{file}: there is no row BattleRoleBean “{role.Key}”");
        }
        foreach (var item in BattleAssetLoader.GetAll<FieldItemAsset>())
            Key<SkillAsset>(At(item), nameof(item.Skill), item.Skill);
        foreach (var skill in BattleAssetLoader.GetAll<SkillAsset>())
        {
            Scripts(skill, skill.CastCmds, skill.HitEnemyCmds, skill.HitFriendCmds);
            Numbers(skill, skill.Desc, ScriptsOf(skill));
        }
        foreach (var card in BattleAssetLoader.GetAll<CardAsset>())
        {
            Scripts(card, card.PreCastCmds, card.CastCmds, card.HitEnemyCmds, card.HitFriendCmds);
            Numbers(card, card.Desc, card.CastCmds + card.HitEnemyCmds + card.HitFriendCmds);
        }
        foreach (var buff in BattleAssetLoader.GetAll<BuffAsset>())
        {
            Scripts(buff, buff.TriggerCmds);
            if (buff.MaxLevel < 1)
                problems.Add($"{At(buff)}: MaxLevel must be at least 1");
        }
        foreach (var talent in BattleAssetLoader.GetAll<TalentAsset>())
            Scripts(talent, talent.TriggerCmds);
        foreach (var field in ConfigTable.GetAll<BattleFieldDataBean>())
        {
            Roles(field, [.. field.MyRoles ?? [], .. field.EnemyRoles ?? []]);
            foreach (var card in (RoleConfig[])[.. field.MyCards ?? [], .. field.EnemyCards ?? []])
                Key<CardAsset>(At(field), "cards", card.Name);
        }
        foreach (var floor in ConfigTable.GetAll<InfiniteFloorBean>())
            Roles(floor, floor.GetBattleKeys());
        foreach (var field in ConfigTable.GetAll<FarmFieldBean>())
            Roles(field, field.GetBattleKeys());
        return problems;

        void Roles(BaseBean row, RoleConfig[] roles)
        {
            foreach (var role in roles)
                foreach (var name in BattlePveSystem.NamesIn(role.Name))
                    Key<RoleAsset>(At(row), "roles", name);
        }

        void Key<T>(string file, string member, string? key) where T : BattleAssetBase
        {
            if (!string.IsNullOrEmpty(key) && !key.Contains('[') && !BattleAssetLoader.Has<T>(key))
                problems.Add($"{file}: {member}: there is no {typeof(T).Name} “{key}”");
        }

        void Scripts(BattleAssetBase asset, params ReadOnlySpan<string> scripts)
        {
            var known = new HashSet<string>(tags);
            foreach (var script in scripts)
                Script(At(asset), script, known);
        }

        void Numbers(BattleAssetBase asset, string? text, string scripts)
        {
            var reckoned = SameNames(WithBrought(scripts, []));
            foreach (Match match in Reckoned().Matches(text ?? ""))
            {
                var formula = match.Groups[1].Success ? match.Groups[1].Value : match.Value;
                if (!reckoned.Contains(SameNames(formula)))
                    problems.Add($"{At(asset)}: Desc tells {formula}, but no script reckons so");
            }
        }

        void Script(string file, string? script, HashSet<string> known)
        {
            if (string.IsNullOrEmpty(script))
                return;
            try
            {
                foreach (var line in BattleAssetUtility.DeserializeToCmdList(script.Replace("[%i%]", "0"), isInEditor: false)!)
                    Line(file, line, known);
            }
            catch (Exception e)
            {
                problems.Add($"{file}: a script can't be read: {e.Message}");
            }
        }

        void Line(string file, BattleCommand line, HashSet<string> known)
        {
            switch (line.SmType)
            {
                case BattleCommand.StatementType.TRIGGER:
                    if (line.TriggerKey != BattleTriggerInstance.TimerKey && !BattleTriggerKey.All.Contains(line.Trigger!))
                        problems.Add($"{file}: there is no trigger “{line.Trigger}”");
                    if (line.TriggerKey == BattleTriggerInstance.TimerKey && !string.IsNullOrEmpty(line.Cond))
                        problems.Add($"{file}: nobody looks at the Cond of a timer: give one to the lines of its Val");
                    Script(file, SkillCastHelper.Body(line.Val ?? ""), known);
                    break;
                case BattleCommand.StatementType.FOR:
                    Script(file, line.Val, known);
                    break;
                case BattleCommand.StatementType.SKILLCMD:
                    Command(file, line, known);
                    break;
            }
        }

        void Command(string file, BattleCommand line, HashSet<string> known)
        {
            if (!SkillCmdManager.CmdDict.TryGetValue(line.Key ?? "", out var type))
            {
                problems.Add($"{file}: there is no command “{line.Key}”");
                return;
            }
            if (string.IsNullOrEmpty(line.Time) || string.IsNullOrEmpty(line.Cmd))
                problems.Add($"{file}: {line.Key} needs Time and Cmd");
            var arguments = CommandArguments.Of(line.Cmd ?? "").Members.ToDictionary();
            foreach (var (name, value) in arguments)
            {
                if (type.GetProperty(name) is null)
                    problems.Add($"{file}: {line.Key} has no argument “{name}”");
                else if (name is "Src" or "OverrideSrc" && value != "" && !known.Contains(value))
                    problems.Add($"{file}: {line.Key}: “{value}” names no role");
            }
            if (arguments.TryGetValue("SelRoleTag", out var chosen))
                known.Add(chosen);
            Key<BuffAsset>(file, line.Key!, arguments.GetValueOrDefault("Buff"));
            Key<SkillAsset>(file, line.Key!, arguments.GetValueOrDefault("SkillId"));
            Key<RoleAsset>(file, line.Key!, arguments.GetValueOrDefault("RoleKey"));
            if (type == typeof(SummonItem))
                Key<FieldItemAsset>(file, line.Key!, arguments.GetValueOrDefault("Tar"));
        }
    }

    private static string ScriptsOf(SkillAsset skill) => skill.CastCmds + skill.HitEnemyCmds + skill.HitFriendCmds;

    /// <summary>The scripts of a skill or a card, with those of the skills and effects that they bring.</summary>
    private static string WithBrought(string scripts, HashSet<string> known) => scripts + string.Concat(
        Brought().Matches(scripts).Select(match => match.Groups[1].Value).Where(known.Add).Select(key => WithBrought(
            BattleAssetLoader.Get<BuffAsset>(key)?.TriggerCmds
            + (BattleAssetLoader.Get<SkillAsset>(key) is { } skill ? ScriptsOf(skill) : ""), known)));

    /// <summary>A text speaks of the hero himself, and has other words for what belongs to him.</summary>
    private static string SameNames(string formula) => Whose().Replace(formula, "").Replace("%attr:", "%var:");

    [GeneratedRegex(@"(?:Buff|SkillId): ([^,}]+)")]
    private static partial Regex Brought();

    [GeneratedRegex(@"\[&(?:@round\()?(.+?)\)?&\]|\[%[^%]+%\]")]
    private static partial Regex Reckoned();

    [GeneratedRegex(@"(?<=%)\w+->")]
    private static partial Regex Whose();

    private static string At(BaseBean row) => $"{row.GetType().Name} “{row.PK}”";
    private static string At(BattleAssetBase asset) => $"{BattleAssetUtility.AssetPath}/{asset.GetType().Name}/{asset.Key}.yaml";
}

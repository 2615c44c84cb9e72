/*
 * Translates the texts of battle scripts into what the running battle needs: filled-in texts,
 * truth values, roles and points. For a cast's condition, ConvertRuntimeVar runs first, then
 * CalculateFields, then CheckConditionInner, which splits the result into groups, terms and
 * comparisons. Role words go through GetRoleInstance and lists through FilterRoles, which edits
 * the caller's list in place. Position words go through GetTagPosVec3, and its "safer" words on to
 * GetSaferPosVec3. The class keeps no battle state of its own, but random filters and points draw
 * from the battle's generator.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace K7.BattleSystem.Utility;

/// <summary>Turns what authors write into texts, roles and points of the running battle.</summary>
public static partial class BattleConvertor
{
    /// <summary>A safe point has no enemy within this distance.</summary>
    private const float SaferRange = 2.5f;

    /// <summary>"[&amp;1+2*3&amp;]" becomes 7: at most two decimals, and 0 for what can't be reckoned.</summary>
    public static string CalculateFields(string srcStr)
    {
        // A text without "[&" comes back as the same string, before a builder is made.
        var at = srcStr.IndexOf("[&", StringComparison.Ordinal);
        if (at < 0)
            return srcStr;
        var text = new StringBuilder(srcStr.Length);
        var done = 0;
        while (at >= 0)
        {
            // Starting at at + 3 demands at least one character of content, so in "[&&]" the
            // second ampersand isn't taken for the closing mark. Without a closing mark the loop
            // ends and the rest, "[&" included, is copied unchanged.
            var end = at + 3 <= srcStr.Length ? srcStr.IndexOf("&]", at + 3, StringComparison.Ordinal) : -1;
            if (end < 0)
                break;
            text.Append(srcStr, done, at - done);
            // A null result counts as 0. The invariant culture keeps the point as the decimal mark
            // whatever the system's language, so the written form of 2.5 doesn't change from one
            // machine to the next.
            text.Append(CultureInfo.InvariantCulture, $"{(float)(Evaluator.Eval(srcStr[(at + 2)..end]) ?? 0):0.##}");
            // For "[&1+2*3&]" end is 7, the expression is characters 2 to 6, and done becomes 9,
            // just past the closing mark.
            done = end + 2;
            at = srcStr.IndexOf("[&", done, StringComparison.Ordinal);
        }
        return text.Append(srcStr, done, srcStr.Length - done).ToString();
    }

    /// <summary>The condition of a cast, as things stand now.</summary>
    public static bool CheckCondition(BattleInstance battle, in BattleCastContext cast) =>
        string.IsNullOrEmpty(cast.Condition) || CheckConditionInner(CalculateFields(ConvertRuntimeVar(battle, cast, cast.Condition)));

    /// <summary>
    /// Nothing is filled in or calculated here, so the caller passes a text that is ready to
    /// compare.
    /// </summary>
    public static bool CheckCondition(string conditionStr) => CheckConditionInner(conditionStr);

    /// <summary>"1[&lt;]2&amp;a[=]a|[%true%]": any group between bars whose terms all hold. No condition holds, too.</summary>
    public static bool CheckConditionInner(string conditionStr)
    {
        // Only the wholly empty text holds for lack of terms; an empty group between bars is
        // skipped below.
        if (conditionStr == "")
            return true;
        try
        {
            foreach (var group in conditionStr.AsSpan().Split('|'))
            {
                if (conditionStr.AsSpan(group) is { IsEmpty: false } terms && AllHold(terms))
                    return true;
            }
            return false;
        }
        catch (FormatException e)
        {
            // A malformed term makes the whole condition false, and groups after it aren't tried.
            // A group that held earlier has already returned true.
            GConsole.WriteLineError("条件表达式组格式错误（" + e.Message + " ）：" + conditionStr);
            return false;
        }
    }

    private static bool AllHold(ReadOnlySpan<char> terms)
    {
        var hold = true;
        foreach (var term in terms.Split('&'))
        {
            switch (terms[term])
            {
                // Terms of fewer than three characters hold whatever they say, the empty one
                // between two ampersands too. Even a bare operator such as "[=]" takes three.
                case "[%true%]" or "[%default%]" or { Length: < 3 }:
                    break;
                case "[%false%]":
                    // Remembered rather than returned, so that the terms after it are still
                    // checked for their form. A comparison that fails returns at once instead, and
                    // the terms behind it aren't read.
                    hold = false;
                    break;
                case var comparison:
                    if (!Holds(comparison))
                        return false;
                    break;
            }
        }
        return hold;
    }

    private static bool Holds(ReadOnlySpan<char> term)
    {
        var (at, length) = FindOperator(term);
        // A second operator in the rest is refused too, so "1[<]2[<]3" is an error and not a
        // chain.
        if (at < 0 || FindOperator(term[(at + length)..]).At >= 0)
            throw new FormatException($"“{term}”须有一个比较符");
        // For "10[>=]9" at is 2 and length is 4: left is "10", the operator is the two characters
        // from 3 on, and right starts at 6.
        ReadOnlySpan<char> left = term[..at], right = term[(at + length)..], opr = term.Slice(at + 1, length - 2);
        if (BattleNumbers.TryFloat(left, out var a) && BattleNumbers.TryFloat(right, out var b))
        {
            // Equality allows a millionth of the larger magnitude, about 0.0001 at 100. The tiny
            // floor is there for 0 against 0, where a margin of 0 would fail the strict
            // comparison. The other operators compare exactly, and a pair of signs that isn't
            // listed is false.
            return opr switch
            {
                "=" or "==" => MathF.Abs(b - a) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8),
                ">" => a > b,
                "<" => a < b,
                ">=" or "=>" => a >= b,
                "<=" or "=<" => a <= b,
                "<>" or "><" or "!=" => a != b,
                _ => false,
            };
        }
        // When either side isn't a number, both are compared as text, character by character and
        // with case. Text has no order here, so "a[<]b" is false.
        var equal = left.SequenceEqual(right);
        return opr switch
        {
            "=" or "==" => equal,
            "<>" or "><" or "!=" => !equal,
            _ => false,
        };
    }

    /// <summary>One or two of ! &lt; = &gt; in square brackets.</summary>
    private static (int At, int Length) FindOperator(ReadOnlySpan<char> term)
    {
        // Other brackets, such as "[%hp%]", are passed over because no comparison sign follows.
        // The length counts both brackets, so the caller cuts the sides at at and at + length.
        for (var at = 0; at + 2 < term.Length; at++)
        {
            if (term[at] != '[' || !IsComparison(term[at + 1]))
                continue;
            if (term[at + 2] == ']')
                return (at, 3);
            if (at + 3 < term.Length && IsComparison(term[at + 2]) && term[at + 3] == ']')
                return (at, 4);
        }
        return (-1, 0);

        static bool IsComparison(char c) => c is '!' or '<' or '=' or '>';
    }

    /// <summary>Fills in the runtime variables: "[%hp%]", "[%target->hp%]", "[$buff_lv:晕眩$]".</summary>
    public static string ConvertRuntimeVar(
        BattleInstance battle, BattleRoleInstance? caster, BattleRoleInstance? target, IBattleCastSource? castSource, int level, string? condition)
    {
        // Null becomes an empty text, and a text without a bracket can't hold a variable, so
        // neither goes on to ScriptText.
        if (string.IsNullOrEmpty(condition) || !condition.Contains('['))
            return condition ?? "";
        var scope = new RuntimeScope { Battle = battle, Caster = caster, Target = target, Source = castSource, Level = level };
        return ScriptText.Of(condition).Fill(ref scope);
    }

    public static string ConvertRuntimeVar(BattleInstance battle, in BattleCastContext cast, string? text) =>
        ConvertRuntimeVar(battle, cast.CastRole, cast.TargetRole, cast.CastSource, cast.CardLevel, text);

    /// <summary>Fills in what a table row says for a level: "[生命A]".</summary>
    public static string ConvertDataTemplateVar(BattleCustomDataBean row, int level, string srcStr) =>
        FillTemplate(srcStr, name => row.GetVal(name, level));

    public static string ConvertDataTemplateVar(BattleRoleBean row, int level, string srcStr) =>
        FillTemplate(srcStr, name => row.GetVal(name, level));

    /// <summary>The description of a thing found on a journey: it knows its level and nothing else.</summary>
    public static string RoguelikeCalculate(string? desc, int level) =>
        RuntimeVariable().Replace(desc ?? "", match => match.Value[2..^2] switch
        {
            "default" => "1",
            "level" => level.Text(),
            _ => match.Value,
        });

    /// <summary>
    /// Keys are joined as they are, without escaping a bar inside one; an empty sequence gives an
    /// empty text.
    /// </summary>
    public static string ConvertRoleStr(IEnumerable<string> roleKeys) => string.Join('|', roleKeys);

    public static string ConvertCardStr(IEnumerable<string> cardKeys) => string.Join('|', cardKeys);

    /// <summary>The length of the runtime variable that the text begins with, or 0.</summary>
    internal static int RuntimeVariableLength(ReadOnlySpan<char> text)
    {
        // Five characters make the shortest variable, with one between the marks, as in "[%a%]".
        if (text.Length < 5 || text[0] != '[' || text[1] is not ('%' or '$'))
            return 0;
        // Starting at 3 keeps the opening mark and the first character of the name from closing
        // it. In "[%hp%]>3" the closing mark is at 4, so the length is 6. The two marks needn't be
        // the same character.
        for (var at = 3; at + 1 < text.Length; at++)
        {
            if (text[at + 1] == ']' && text[at] is '%' or '$')
                return at + 2;
        }
        return 0;
    }

    /// <summary>The length of the calculated field or variable that the text begins with, or 0. Fields may hold variables.</summary>
    internal static int VariableLength(ReadOnlySpan<char> text)
    {
        if (!text.StartsWith("[&") || text.Length < 5)
            return RuntimeVariableLength(text);
        // The same three characters are skipped as in CalculateFields, so both agree on where a
        // field ends. The 5 adds those three and the closing two: for "[&1+2&]" end is 2 and the
        // length 7.
        var end = text[3..].IndexOf("&]");
        return end < 0 ? 0 : end + 5;
    }

    /// <summary>
    /// Whatever stands in the brackets is looked up as a name, marks included, so "[%hp%]" asks for
    /// "%hp%" and is replaced as well.
    /// </summary>
    private static string FillTemplate(string text, Func<string, float> value) =>
        TemplateVariable().Replace(text, match => value(match.Groups[1].Value).Text());

    /// <summary>
    /// RoguelikeCalculate cuts two characters off either end of a match, so the pattern must keep
    /// marks of that length on both sides. Matches it doesn't know are put back whole.
    /// </summary>
    [GeneratedRegex(@"\[[\$%](.+?)[\$%]\]")]
    private static partial Regex RuntimeVariable();

    /// <summary>
    /// The lazy repeat stops at the first closing bracket that follows a name, so "[A]+[B]" gives
    /// two names and not one.
    /// </summary>
    [GeneratedRegex(@"\[(.+?)\]")]
    private static partial Regex TemplateVariable();

    /// <summary>
    /// There is no buff to speak here, so "b_source" falls back to the casting role.
    /// </summary>
    public static BattleRoleInstance? GetRoleInstance(BattleInstance battle, in BattleCastContext cast, string? roleTag) =>
        GetRoleInstance(battle, cast.CastRole, cast.TargetRole, null, roleTag);

    /// <summary>Whom a word of the scripts means. Anybody whom the role has selected before may be named, too.</summary>
    /// <param name="buff">The buff that speaks, if one does.</param>
    public static BattleRoleInstance? GetRoleInstance(
        BattleInstance battle, BattleRoleInstance? srcRole, BattleRoleInstance? tagRole, BattleBuffInstance? buff, string? roleTag) => roleTag switch
    {
        null or "" => null,
        "target" or "target_bind" or "t" => tagRole ?? srcRole?.AI.LockedEnemy,
        "enemy" or "e" or "h" => srcRole?.AI.LockedEnemy,
        "caster" or "caster_bind" or "c" => srcRole,
        "parent" or "p" => srcRole?.Summon.Master,
        "b_source" => buff?.buffSource ?? srcRole,
        "c_minhp_teammate" => Weakest(battle, srcRole),
        _ => srcRole?.Skill.SelectedRoles.GetValueOrDefault(roleTag),
    };

    /// <summary>The hero with the fewest hit points; something summoned only when there is no hero.</summary>
    private static BattleRoleInstance? Weakest(BattleInstance battle, BattleRoleInstance? role) =>
        role is null ? null
        : battle.RoleHelper.GetFightingTeammates(role.Team.Id).MinBy(static mate => (mate.Stat.IsSummon, mate.Stat.Hp))
            ?? (role == role.Team.CardSystem.VirtualCaster ? null : role);

    /// <summary>
    /// Narrows a list: "exclude_self:1;order_asc:hp;count:2". What a filter doesn't know it leaves alone.
    /// </summary>
    public static List<BattleRoleInstance> FilterRoles(BattleRoleInstance caster, List<BattleRoleInstance> targets, string? filterArgs)
    {
        if (string.IsNullOrEmpty(filterArgs))
            return targets;
        foreach (var filter in filterArgs.Split(';'))
        {
            var colon = filter.IndexOf(':');
            // A filter without a colon gets an empty value, which is enough for "random" and
            // "is_zhaohuan", as they don't read it.
            var (key, value) = colon < 0 ? (filter, "") : (filter[..colon], filter[(colon + 1)..]);
            switch (key)
            {
                case "exclude_self" when value == "1":
                    targets.Remove(caster);
                    break;
                case "select":
                    Select(targets, value);
                    break;
                case "order_asc" or "order_desc" when Measure(caster, value) is { } measure:
                    var ordered = key == "order_asc" ? targets.OrderBy(measure) : targets.OrderByDescending(measure);
                    // The sort runs to its end while this new list is made, before Replace empties
                    // targets. It is stable, so equal roles keep the order that earlier filters
                    // gave them.
                    Replace(targets, [.. ordered]);
                    break;
                case "random" when targets.Count > 0:
                    Replace(targets, [BattleTools.GetRandomElement(targets, caster.Battle.Random)!]);
                    // Filters behind "random" are not reached once a role has been drawn.
                    return targets;
                case "manual" when value == "1":
                    targets.Clear();
                    break;
                case "count":
                    // Both arguments are bounded so that a count beyond the list removes nothing:
                    // 3 roles and a count of 5 give a start of 3 and a length of 0. A count of 0
                    // empties the list.
                    targets.RemoveRange(Math.Min(BattleNumbers.Int(value), targets.Count), Math.Max(targets.Count - BattleNumbers.Int(value), 0));
                    break;
                case "has_buff":
                    targets.RemoveAll(role => !role.Buff.Has(value));
                    break;
                case "role_key":
                    targets.RemoveAll(role => role.Key != value);
                    break;
                case "is_zhaohuan":
                    targets.RemoveAll(role => !role.Stat.IsSummon);
                    break;
            }
        }
        return targets;
    }

    /// <summary>
    /// Null stands for an unknown measure; the guard in FilterRoles then fails and the list keeps
    /// its order.
    /// </summary>
    private static Func<BattleRoleInstance, float>? Measure(BattleRoleInstance caster, string what) => what switch
    {
        "attack" => role => role.Attr.AtkDamageRatio * role.Attr.DPS * role.Attr.AttackCombo,
        "distance" => role => caster.Transform.DistanceTo(role.Transform.Position),
        "hp" => role => role.Stat.Hp,
        "hp_pct" => role => role.Stat.HpShare,
        _ => null,
    };

    /// <summary>By place: -1 is the last, and what lies past the end is the last, too.</summary>
    private static void Select(List<BattleRoleInstance> targets, string places)
    {
        var chosen = new List<BattleRoleInstance>();
        foreach (var text in places.Split(','))
        {
            var place = BattleNumbers.Int(text);
            if (place < 0)
                place += targets.Count;
            // A negative place that reaches before the first role is dropped, not clamped: of 3
            // roles, -4 becomes -1 and is skipped.
            if (place < 0 || targets.Count == 0)
                continue;
            var role = targets[Math.Min(place, targets.Count - 1)];
            // Places that meet in one role, such as 2 and 7 among three, add it once. The result
            // follows the order of the places, not that of the list.
            if (!chosen.Contains(role))
                chosen.Add(role);
        }
        Replace(targets, chosen);
    }

    private static void Replace(List<BattleRoleInstance> targets, List<BattleRoleInstance> by)
    {
        // Clearing and refilling keeps the list object the same, so the caller's reference sees
        // the change.
        targets.Clear();
        targets.AddRange(by);
    }

    public static Vector2 GetTagPos(BattleInstance battle, in BattleCastContext cast, string? posInfo, BattleRoleInstance cmdRole) =>
        Ground(GetTagPosVec3(battle, cast, posInfo, cmdRole));

    /// <summary>
    /// The point that a text means: a word, then how far behind and how far to the left of whoever looks from there,
    /// "tag_pos,1,0". A 1 is two units of the field.
    /// </summary>
    public static Vector3 GetTagPosVec3(BattleInstance battle, in BattleCastContext cast, string? posInfo, BattleRoleInstance cmdRole)
    {
        var parts = (posInfo ?? "").Split(',');
        var offset = new Vector3(Offset(parts, 1), 0, Offset(parts, 2));
        var caster = cast.CastRole ?? cmdRole;
        // Without a target the two "tag" words give cmdRole's own place and drop the offsets. An
        // unknown or empty word gives the zero point.
        return parts[0] switch
        {
            "tag_pos" => cast.TargetRole is { } target ? Behind(target) : cmdRole.Transform.PositionVec3,
            "cast_pos" => Behind(caster),
            "last_battle_pos" => caster.LastBattlePos - GetOffsetPos(offset, caster.Transform.Rotation),
            "des_pos" => FromPoint(cast.TargetPos),
            "saved_pos" => FromPoint(caster.Team.SavedPos),
            "safest_pos" or "base_point" => Scene(cmdRole.Team.BasePos),
            "hit_pos" => PushedAway(),
            "rnd_away_point" => Away(),
            "rnd_mirrow_battle_bos" => new(Mirrored(cast.TargetPos.x), 0, Mirrored(cast.TargetPos.y)),
            "safer_cast_pos" => Safer(Behind(caster)),
            "safer_tag_pos" => cast.TargetRole is { } target ? Safer(Behind(target)) : cmdRole.Transform.PositionVec3,
            "safer_des_pos" => Safer(FromPoint(cast.TargetPos)),
            _ => default,
        };

        Vector3 Behind(BattleRoleInstance role) => role.Transform.PositionVec3 - GetOffsetPos(offset, role.Transform.Rotation);

        // The offsets turn with cmdRole's facing even when the point was saved by the caster's
        // team.
        Vector3 FromPoint(Vector2 point) => Scene(point) - GetOffsetPos(offset, cmdRole.Transform.Rotation);

        Vector3 PushedAway()
        {
            var (from, towards) = (cmdRole.Transform.PositionVec3, (caster.Transform.PositionVec3 - cmdRole.Transform.PositionVec3).Normalized);
            // This also catches a cast without a casting role, where caster is cmdRole itself. The
            // diagonal isn't of length 1, so the full offset is applied on both axes.
            if (towards.Length < 0.1f)
                towards = new(1, 0, 1);
            return new(from.x - towards.x * offset.x, from.y, from.z - towards.z * offset.x);
        }

        Vector3 Away()
        {
            // Up to 10 field units each way along the caster's axes; the offsets in the text play
            // no part.
            var far = new Vector3(Draw(-10, 10), 0, Draw(-10, 10));
            var point = caster.Transform.PositionVec3 - GetOffsetPos(far, caster.Transform.Rotation);
            return battle.GridHelper.GetCell(point) is null ? caster.Transform.PositionVec3 : point;
        }

        float Mirrored(float at)
        {
            // A coordinate of -3 leaves room 3, draws a way from 1.5 to 3 and gives 4.5 to 6. Zero
            // counts as positive and lands between -3 and -6.
            var room = 6 - MathF.Abs(at);
            var way = Draw(room / 2, room);
            return at < 0 ? way - at : -at - way;
        }

        float Draw(float a, float b) => (float)BattleTools.GetRandom(a, b, battle.Random);

        Vector3 Safer(Vector3 point)
        {
            // The wanted point is the first candidate, and the others keep its distance from the
            // caster. If it is the caster's own place, the radius is 0 and the search ends where
            // it began.
            var (origin, wanted) = (caster.Transform.Position, Ground(point));
            var angle = MathF.Atan2(wanted.y - origin.y, wanted.x - origin.x) * (180 / MathF.PI);
            return GetSaferPosVec3(battle, caster, origin, Vector2.Distance(origin, wanted), angle, 0);
        }
    }

    public static Vector2 GetSaferPos(
        BattleInstance battle, BattleRoleInstance role, Vector2 originPos, float radius, float originAngle, float offsetAngle) =>
        Ground(GetSaferPosVec3(battle, role, originPos, radius, originAngle, offsetAngle));

    /// <summary>The point of a circle without enemies near it that is nearest to an angle; the last one tried when there is none.</summary>
    public static Vector3 GetSaferPosVec3(
        BattleInstance battle, BattleRoleInstance role, Vector2 originPos, float radius, float originAngle, float offsetAngle)
    {
        for (; ; offsetAngle++)
        {
            var point = OnCircle(originAngle + offsetAngle);
            // From an offset of 0 the loop checks at most 721 points, one at 0 and two at each
            // degree up to 360, and the point at 361 is returned unchecked. Without that limit a
            // surrounded circle would loop forever.
            if (offsetAngle > 360 || IsSafe(point))
                return Scene(point);
            // At 0 both sides are the same point, so the minus side starts after it.
            if (offsetAngle > 0 && OnCircle(originAngle - offsetAngle) is var other && IsSafe(other))
                return Scene(other);
        }

        Vector2 OnCircle(float angle)
        {
            var (sin, cos) = MathF.SinCos(angle * (MathF.PI / 180));
            return originPos + radius * new Vector2(cos, sin);
        }

        bool IsSafe(Vector2 point)
        {
            foreach (var enemy in battle.RoleHelper.RoleList)
            {
                // The comparison is strict, so an enemy at exactly SaferRange doesn't spoil the
                // point.
                if (enemy.IsFightingEnemyOf(role.Team.Id) && enemy.Transform.DistanceTo(point) < SaferRange)
                    return false;
            }
            return true;
        }
    }

    /// <summary>The part of an offset along a facing goes to x, the part to its right to z.</summary>
    public static Vector3 GetOffsetPos(Vector3 velocity, Quaternion rotation) =>
        new(Vector3.Dot(velocity, rotation * Vector3.Forward), 0, Vector3.Dot(velocity, rotation * Vector3.Right));

    /// <summary>
    /// A missing or blank part is 0 and isn't parsed; spaces around a number are trimmed.
    /// </summary>
    private static float Offset(string[] parts, int at) =>
        at < parts.Length && parts[at].Trim() is { Length: > 0 } number ? BattleNumbers.Float(number) * BattleInstance.RangeSizeScale : 0;

    /// <summary>
    /// The height is dropped here, and Scene puts 0 in its place, so a round trip doesn't keep it.
    /// </summary>
    private static Vector2 Ground(Vector3 point) => new(point.x, point.z);

    private static Vector3 Scene(Vector2 point) => new(point.x, 0, point.y);
}

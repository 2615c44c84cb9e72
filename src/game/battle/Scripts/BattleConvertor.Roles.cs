/*
 * Finds the role that a script word names and narrows lists of roles by a text of filters.
 * GetRoleInstance tries fixed words first and takes anything else as a key into the roles that the
 * source role has selected. FilterRoles changes the caller's list in place and returns that same
 * list. Its filters run from left to right on what the one before has left, so their order
 * matters: "order_asc:hp;count:2" keeps the two with the fewest hit points, "count:2;order_asc:hp"
 * only sorts the first two.
 */
namespace K7.BattleSystem.Utility;

public static partial class BattleConvertor
{
    /// <summary>
    /// No buff is passed on, so "b_source" means the caster here.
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
                    // The sorted list is built in full before Replace clears targets; a lazy query
                    // over targets would find it empty by then. Roles with equal measures keep
                    // their order.
                    Replace(targets, [.. ordered]);
                    break;
                case "random" when targets.Count > 0:
                    Replace(targets, [BattleTools.GetRandomElement(targets, caster.Battle.Random)!]);
                    // Leaves at once, so filters after "random" aren't applied. On an empty list
                    // the guard fails and they still run.
                    return targets;
                case "manual" when value == "1":
                    targets.Clear();
                    break;
                case "count":
                    // With 5 roles and a count of 2 this removes 3 from place 2 on; with a count
                    // of 7 it removes 0 from place 5.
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
    /// A null result makes the guard of the order filters fail, so an unknown measure leaves the
    /// list as it was.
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
            // With 3 roles, -1 has become 2, the last place, while -5 has become -2 and is passed
            // over.
            if (place < 0 || targets.Count == 0)
                continue;
            var role = targets[Math.Min(place, targets.Count - 1)];
            if (!chosen.Contains(role))
                chosen.Add(role);
        }
        Replace(targets, chosen);
    }

    private static void Replace(List<BattleRoleInstance> targets, List<BattleRoleInstance> by)
    {
        // The second list must be a different one, since targets is emptied before it is read.
        targets.Clear();
        targets.AddRange(by);
    }
}

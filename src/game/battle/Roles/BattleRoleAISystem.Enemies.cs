/*
 * Picks the enemy that a role fights and remembers him between reads. Reading LockedEnemy searches
 * again once he can't be selected; SearchNewEnemy searches at once. A taunt goes before a focused
 * enemy, and both before the role's search mode. Within a mode, enemies are rated, drawn by lot or
 * taken by distance.
 */
namespace K7.BattleSystem;

public sealed partial class BattleRoleAISystem
{
    private const string TauntBuff = "嘲讽";
    private const string FocusBuff = "被集火";

    private BattleRoleInstance? lockedEnemy;
    private float searchEnemyTimer;

    /// <summary>Whom it must fight while it is taunted.</summary>
    public BattleRoleInstance? tauntRole { get; set; }

    /// <summary>The enemy whom the role fights. When he can't be fought any more, another one.</summary>
    public BattleRoleInstance? LockedEnemy
    {
        // Reading can change state: a search may replace the enemy and tell the view. The result
        // is still null when the search finds nobody.
        get
        {
            if (lockedEnemy?.Stat.IsSelectable != true)
                SearchNewEnemy();
            return lockedEnemy;
        }
        set => lockedEnemy = value;
    }

    public void ClearLockedEnemy() => lockedEnemy = tauntRole = null;

    public void SearchNewEnemy()
    {
        var found = DoSearchEnemy();
        if (found == lockedEnemy)
            return;
        var wasShown = lockedEnemy is not null;
        lockedEnemy = found;
        // In DEFAULT mode the new enemy isn't shown, so a mark left by the one before is taken
        // away instead.
        if (found is not null && SearchMode != SearchEnemyMode.DEFAULT)
            _battle.View.RoleShowLockedEnemy(_role, found.Key);
        else if (wasShown)
            _battle.View.RoleHideLockedEnemy(_role);
    }

    private BattleRoleInstance? DoSearchEnemy()
    {
        // Both must hold: once the buff has ended, a tauntRole that is still set has no effect.
        if (tauntRole?.Stat.IsSelectable == true && _role.Buff.Has(TauntBuff))
            return tauntRole;
        if (FocusedEnemy() is { } focused)
            return focused;
        switch (SearchMode)
        {
            // With no damage recorded yet, the guard fails and the default takes the nearest.
            case SearchEnemyMode.REVENGE when _role.Stat.BeHitValDic.Count > 0:
                return Kept() ?? Best(RoleSearchEnemyHelper.GetRevengeEnemyScore);
            case SearchEnemyMode.RANDOM:
                return RandomEnemy();
            case SearchEnemyMode.KILL:
                // Best takes the highest score, so the minus makes the lowest one win.
                return Kept() ?? Best(static (role, enemy) => -RoleSearchEnemyHelper.GetKillEnemyScore(role, enemy));
            case SearchEnemyMode.CARRY:
                return Kept() ?? Best(RoleSearchEnemyHelper.GetCarryEnemyScore);
            case SearchEnemyMode.BUFF_KILL:
                // Without Kept, each search rates everybody anew and may change the enemy.
                return Best(RoleSearchEnemyHelper.GetBuffEnemyScore);
            default:
                return BattleRoleInstanceUtility.GetNearestEnemy(_role, _battle);
        }
    }

    private BattleRoleInstance? Kept() => lockedEnemy is { Stat: { IsFighting: true, IsVanish: false } } ? lockedEnemy : null;

    /// <summary>Whom everybody is told to fight; of several, for whom it lasts longest.</summary>
    private BattleRoleInstance? FocusedEnemy()
    {
        BattleRoleInstance? focused = null;
        // Starting at 0 leaves out a buff with no time remaining.
        var longest = 0f;
        foreach (var enemy in _battle.RoleHelper.RoleList)
        {
            if (enemy.IsFightingEnemyOf(_role.Team.Id) && enemy.Buff.First(FocusBuff) is { } buff && buff.RemainTime > longest)
                (focused, longest) = (enemy, buff.RemainTime);
        }
        return focused;
    }

    /// <summary>The enemy who is rated highest, and of equals the first.</summary>
    private BattleRoleInstance? Best(Func<BattleRoleInstance, BattleRoleInstance, int> rate)
    {
        BattleRoleInstance? best = null;
        var most = 0;
        foreach (var enemy in _battle.RoleHelper.RoleList)
        {
            if (!enemy.IsFightingEnemyOf(_role.Team.Id))
                continue;
            var score = rate(_role, enemy);
            // The null check lets the first enemy in even below 0: of -30 and -20, -20 wins.
            if (best is null || score > most)
                (best, most) = (enemy, score);
        }
        return best;
    }

    /// <summary>The nearer, the likelier; drawn anew after each attack.</summary>
    private BattleRoleInstance? RandomEnemy()
    {
        if (searchEnemyTimer > 0 && lockedEnemy?.Stat.IsSelectable == true)
            return lockedEnemy;
        searchEnemyTimer = _role.Attr.AttackDuration;
        var enemies = _battle.RoleHelper.GetFightingEnemies(_role.Team.Id);
        var total = enemies.Sum(enemy => RoleSearchEnemyHelper.GetRandomEnemyScore(_role, enemy));
        // Nobody to draw, or only scores of 0: a draw would find no one.
        if (total == 0)
            return BattleRoleInstanceUtility.GetNearestEnemy(_role, _battle);
        var draw = _battle.Random.Next(total);
        // Scores of 3 and 1 give draws from 0 to 3: 0 to 2 fall below 0 at the first enemy, 3 only
        // at the second.
        return enemies.Find(enemy => (draw -= RoleSearchEnemyHelper.GetRandomEnemyScore(_role, enemy)) < 0);
    }
}

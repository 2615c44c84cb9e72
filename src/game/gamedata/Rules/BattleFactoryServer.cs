/*
 * Turns the selected deck, or two given groups of card keys, into the ClientTeamInfo that a battle
 * takes. The shorter calls end in the longest CreateTeamInfo, which looks up each key in GameData,
 * adds heroes as roles and skills as cards, and raises their levels by what an orb gives them.
 * GetOrbEffect then supplies the bonuses for the whole team.
 */
using RV58.Server.Shared;

namespace Scripts.GUI.Logic;

/// <summary>The player's team as battles take it.</summary>
public static class BattleFactoryServer
{
    /// <summary>The selected deck.</summary>
    public static ClientTeamInfo GetPlayerClientTeamInfo(GameData gameData) => CreateTeamInfo(gameData,
        gameData.GetDeckRoleCards(gameData.SelectedTeamIndex), gameData.GetDeckSkillCards(gameData.SelectedTeamIndex), gameData.Level);

    public static ClientTeamInfo CreateTeamInfo(GameData gameData, string[] heroCardGroup, string[] skillCardGroup, int teamLevel) =>
        CreateTeamInfo(gameData, heroCardGroup, skillCardGroup, teamLevel, gameData.GetEquippedSynchroOrbByTeamIndex(gameData.SelectedTeamIndex)?.UUID);

    /// <summary>Cards that the player doesn't own stay at home.</summary>
    /// <param name="uuid">The orb whose levels count.</param>
    public static ClientTeamInfo CreateTeamInfo(GameData gameData, string[] heroCardGroup, string[] skillCardGroup, int teamLevel, string? uuid)
    {
        var team = new ClientTeamInfo { TeamLevel = teamLevel };
        var orb = uuid is null ? null : gameData.GetSynchroOrbsByUuid(uuid);
        foreach (var key in heroCardGroup)
        {
            if (gameData.GetHeroByKey(key) is not { } hero || gameData.GetGameCardByKey(key) is not { } card)
                continue;
            var level = gameData.GetCurLevel(card);
            Mini.Info("生成队伍信息；hero：{0}，{1}, {2}", key, card.showname, level);
            // No orb is passed, so the stats in ValueDict rest on the hero's own level. The orb's
            // levels go into the role's Level instead: a card at 12 with 3 from the orb is sent as
            // 15.
            var final = FinalHeroInstanceFactory.Generate(hero, null, gameData.Level);
            team.Roles.Add(new()
            {
                RoleKey = key, Level = level + (orb?.GetAmplifyCardValue(key) ?? 0), ValueDict = final.ValueDict, ExtraTalents = final.ExtraTalentList,
            });
        }
        foreach (var key in skillCardGroup)
            if (gameData.GetGameCardByKey(key) is { } card)
                team.Cards.Add(new() { CardKey = key, Level = gameData.GetCurLevel(card) + (orb?.GetAmplifyCardValue(key) ?? 0) });
        // The uuid plays no part here: these bonuses come from the orb equipped for the selected
        // team.
        team.ValueDict = GetOrbEffect(gameData.GetEquippedSynchroOrbByTeamIndex(gameData.SelectedTeamIndex));
        return team;
    }

    /// <summary>What an orb does for the whole team.</summary>
    public static Dictionary<string, double> GetOrbEffect(SynchroOrbInstance? orb)
    {
        if (orb is null)
            return [];
        var bonuses = new Dictionary<string, double> { ["teamHeroHpAdd"] = orb.PlayerHpAmplify };
        // Stored under the trigger's own name; a trigger with the name above would replace that
        // entry.
        if (orb.MainTrigger?.ToDelegateWithLevel(orb.Level) is { } effect)
            bonuses[effect.Name!] = effect.GetParamDouble(0);
        return bonuses;
    }
}

using System.Text.RegularExpressions;
using K7.BattleSystem;
using Scripts.GUI;

namespace K7.BattleGUI;

/// <summary>Tells what the chosen card is called and does, and whom it sends home.</summary>
internal sealed partial class CardTip(CanvasGroup frame, Label label)
{
    private (int Id, string? Key, string Leaves) shown = (-1, null, "");

    /// <param name="team">Whose card it is.</param>
    /// <param name="leaves">Who would have to leave the field for it, if anybody.</param>
    public void Show(BattleView screen, TeamInfo team, string leaves)
    {
        if (shown == (team.SelCardId, team.SelCardKey, leaves))
            return;
        shown = (team.SelCardId, team.SelCardKey, leaves);
        frame.Alpha = team.SelCardId == -1 ? 0 : 1;
        if (team.SelCardId == -1)
            return;
        if (screen.CardInfoDic.TryGetValue(team.SelCardId, out var card) && BattleAssetLoader.Get<CardAsset>(team.SelCardKey) is { } asset)
            Tell(asset.Name, BattleViewConvertor.ConvertSkillRuntimeVarWithCalculate(card.Level, asset.Desc));
        // A hero's cards share his id.
        else if (BattleAssetLoader.Get<SkillAsset>(team.SelCardKey) is { } skill
            && screen.RoleInfoDic.GetValueOrDefault(card?.Rid ?? team.SelCardId) is { } role)
            Tell(skill.Name, BattleViewConvertor.ConvertRuntimeVarWithCalculate(role.Key!, "", role.Level, skill.Desc, stats: Strength(screen, role)));

        void Tell(string name, string text) =>
            label.Text = $"<color=#FFD98A><size=22><b>{name}</b></size></color>\n{Number().Replace(text, "<color=#FFB45C>$0</color>")}"
                + (leaves.Length > 0 ? $"\n<color=#FF8A72>场上已满，{leaves}会下来歇着。</color>" : "");
    }

    [GeneratedRegex(@"\d+(\.\d+)?%?")]
    private static partial Regex Number();

    /// <summary>What equipment and the player's level have made of a hero: as he fights here, or as he was sent to a battle elsewhere.</summary>
    private static Dictionary<string, double>? Strength(BattleView screen, RoleInfo role)
    {
        if (screen.LocalBattle is not { } battle)
            return role.Tid == screen.PlayerTeamId ? screen.GetClientTeamInfo().Player?.Roles.Find(hero => hero.RoleKey == role.Key)?.ValueDict : null;
        lock (battle.GetTask().Gate)
        {
            return battle.RoleHelper.Find(role.Id)?.Attr is { } attr
                ? new() { ["maxhp"] = attr.MaxHp, ["dps"] = attr.DPS, ["atk_dmg_ratio"] = attr.AtkDamageRatio }
                : null;
        }
    }
}

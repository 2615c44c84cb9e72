using System.Globalization;
using QinglanValley;

namespace K7.BattleGUI;

/// <summary>One side at the head of the screen: the face of whoever leads it, and its souls.</summary>
internal sealed class TeamCorner(Image face, CanvasGroup bar, Image fill, Label text)
{
    private (int Now, int Most) souls;

    public void Show(BattleView screen, TeamInfo? team)
    {
        if (team is null || souls == (team.Soul, team.MaxSoul))
            return;
        if (team.MaxSoul != souls.Most && Leader(screen, team)?.Key is { } key)
            face.Sprite = CardCovers.Portrait(CardCovers.WithoutStory(key));
        souls = (team.Soul, team.MaxSoul);
        bar.Alpha = team.MaxSoul > 0 ? 1 : 0;
        if (team.MaxSoul <= 0)
            return;
        fill.Amount = team.Soul / (float)team.MaxSoul;
        text.Text = string.Create(CultureInfo.InvariantCulture, $"{team.Soul}/{team.MaxSoul}");
    }

    /// <summary>Whoever has the highest level. A team that grows may get another one.</summary>
    private static RoleInfo? Leader(BattleView screen, TeamInfo team)
    {
        RoleInfo? leader = null;
        foreach (var id in team.Roles ?? [])
            if (screen.RoleInfoDic.GetValueOrDefault(id) is { IsSummon: false } role && (leader is null || role.Level > leader.Level))
                leader = role;
        return leader;
    }
}

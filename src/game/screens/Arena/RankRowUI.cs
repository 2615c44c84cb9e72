namespace QinglanValley;

/// <summary>A player among the best of the ranked matches.</summary>
public sealed class RankRowUI : Component
{
    public Label m_NameText = null!;
    public Label m_ScoreText = null!;
    public Label m_RankingText = null!;

    /// <param name="place">From 0.</param>
    public void Show(RankUser user, int place)
    {
        m_NameText.Text = user.Name ?? "";
        m_ScoreText.Text = $"{user.Score}\n胜:{user.RealWin}负:{user.RealLose}";
        m_RankingText.Text = $"排名:{place + 1}";
    }
}

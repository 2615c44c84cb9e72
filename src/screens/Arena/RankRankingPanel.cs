namespace QinglanValley;

/// <summary>Who leads the ranked matches.</summary>
public sealed class RankRankingPanel : UIWindow
{
}

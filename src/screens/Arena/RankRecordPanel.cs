namespace QinglanValley;

/// <summary>Ranked matches that were fought.</summary>
public sealed class RankRecordPanel : UIWindow
{
}

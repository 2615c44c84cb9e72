namespace QinglanValley;

/// <summary>Ranked matches that were fought.</summary>
public sealed class RankRecordPanel : UIWindow
{
    public void Show(RankRecordType type) { }
}

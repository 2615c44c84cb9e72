namespace QinglanValley;

/// <summary>What can be done each day.</summary>
public sealed class DailyTaskPanel : UIWindow
{
}

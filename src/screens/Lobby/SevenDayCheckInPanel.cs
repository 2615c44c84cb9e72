namespace QinglanValley;

/// <summary>A present for each of seven days.</summary>
public sealed class SevenDayCheckInPanel : UIWindow
{
}

namespace QinglanValley;

/// <summary>Fights that can be won again and again.</summary>
public sealed class FarmListPanel : UIWindow
{
    public void ShowFarmsByType(FarmType type, string farmFieldId) { }
}

namespace QinglanValley;

/// <summary>The player's equipment.</summary>
public sealed class EquipmentPanel : UIWindow
{
    public override bool IsFullScreen => true;
}

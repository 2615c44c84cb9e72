namespace Tools.UI.Card;

/// <summary>Tells cards which camera sees them.</summary>
public sealed class FanletCamera : Component
{
    public Camera uiCamera = null!;
}

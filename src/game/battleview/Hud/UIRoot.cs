namespace K7.BattleGUI;

/// <summary>Knows the canvas for what floats over things of the world.</summary>
public sealed class UIRoot : Component
{
    public Canvas m_InfoBarCanvas = null!;
}

namespace QinglanValley;

/// <summary>What older templates call a button.</summary>
public class HButton : Button;

/// <summary>What older templates call an image.</summary>
public class HImage : Image
{
    /// <summary>For authors: belongs to a toggle.</summary>
    public bool m_IsToggle;
}

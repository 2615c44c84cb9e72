namespace Scripts.GameMap;

/// <summary>Who speaks, and what the player can do about it.</summary>
public enum DialogPanelShowType
{
    Dialog = 0,
    Select = 1,

    /// <summary>The narrator.</summary>
    Aside = 2,
}

namespace Scripts.GameMap.EventsGraph;

/// <summary>One line that somebody says.</summary>
public sealed class K7NodeSingleDialog
{
    public RpgCharacterSetting? m_Role;
    public string m_Content = "";

    /// <summary>Whether the line goes by itself, after <see cref="m_AutoDelay"/> seconds.</summary>
    public bool m_IsAutoPlay;

    /// <summary>0.5 to 10.</summary>
    public float m_AutoDelay = 1;
}

namespace ZiruZudidu;

/// <summary>One line that somebody says in a film.</summary>
public sealed class NodeSingleDialog
{
    public RoleDialogConfigAsset? m_Role;
    public string m_Content = "";

    /// <summary>Which of his faces; the default one when it is empty.</summary>
    public string m_Sprite = "";

    /// <summary>For authors: that face.</summary>
    public Sprite? m_SpriteObj;

    // Kept with the line; it is always read with a click.

    public bool m_IsAside;
    public bool m_IsAutoPlay;
    public float m_AutoDelay = 1;

    /// <summary>For authors to choose from.</summary>
    public static List<string>? GetDialogSpriteList(RoleDialogConfigAsset? role) => role?.GetKeys();

    /// <summary>An author chose another face.</summary>
    public void OnSpriteChanged() => m_SpriteObj = m_Role?.GetHead(m_Sprite);
}

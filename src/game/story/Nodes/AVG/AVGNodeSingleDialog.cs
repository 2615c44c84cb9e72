using ZiruZudidu;

namespace Scripts.GameMap.EventsGraph;

/// <summary>One line. Who speaks is either somebody known, or just a name.</summary>
public sealed class AVGNodeSingleDialog
{
    private const string Characters = "Assets/BuildSource/Character/", DefaultHead = "默认";

    public AVGRoleSetting? m_Role
    {
        get;
        set
        {
            field = value;
            if (value is null)
                m_Posture = "";
            else
                m_RoleName = "";
        }
    }

    public string m_RoleName
    {
        get;
        set
        {
            field = value;
            if (!string.IsNullOrEmpty(value))
                m_Role = null;
        }
    } = "";

    public Sprite? m_RoleHead { get; set; }
    public string m_Content { get; set; } = "";

    /// <summary>The narrator speaks.</summary>
    public bool m_IsAside { get; set; }
    public string m_Posture { get; set; } = "";

    /// <summary>
    /// As the window of films knows him. Without a portrait of his own he has the one that is called like him, unless he is
    /// seen anyway.
    /// </summary>
    internal RoleDialogConfigAsset Speaker(bool isSeen)
    {
        var name = m_Role?.Name ?? m_RoleName;
        var head = m_RoleHead ?? (isSeen || name.Length == 0 ? null : World.Current.Assets.Get<Sprite>($"{Characters}{name}.png"));
        return new() { Name = name, ShowName = name, Heads = head is null ? [] : [new() { Name = DefaultHead, Head = head }] };
    }
}

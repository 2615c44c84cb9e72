namespace Scripts.GameMap;

/// <summary>Names an object by what the whole chapter offers, or an argument of a function graph.</summary>
public sealed class BindingOption
{
    public string m_Group = "";
    public string m_BindingKey = "";

    public static List<string> Groups => GameChapterConfig.Instance.GetKeys();
    public List<string>? BindingKeys => string.IsNullOrEmpty(m_Group) ? null : GameChapterConfig.Instance.GetGroupValues(m_Group);

    public void OnGroupChanged()
    {
        GameChapterConfig.Instance.RefreshKeysCache();
        if (BindingKeys?.Contains(m_BindingKey) != true)
            m_BindingKey = "";
    }
}

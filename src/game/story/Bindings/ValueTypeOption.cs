/*
 * Holds one chosen key, and offers those that GameChapterConfig lists.
 */
namespace Scripts.GameMap;

public sealed class ValueTypeOption
{
    public string m_BindingKey = "";

    public static List<string> BindingKeys => GameChapterConfig.Instance.GetKeys();
}

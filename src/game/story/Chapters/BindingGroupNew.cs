/*
 * One named group of keys, which KeyBindingAsset searches and extends.
 */
namespace Scripts.GameMap;

public sealed class BindingGroupNew
{
    public string Group = "";
    public List<string> Bindings = [];
}

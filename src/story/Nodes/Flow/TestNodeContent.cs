/*
 * Groups a text, a number and a reference as data for TestNode.
 */
namespace Scripts.GameMap.EventsGraph;

public sealed class TestNodeContent
{
    public string Name = "";
    public int Age;
    public RpgCharacterSetting? Setting;
}

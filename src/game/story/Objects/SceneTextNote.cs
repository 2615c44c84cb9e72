namespace Scripts.GameMap;

/// <summary>A note among the things of a scene, for those who build it.</summary>
public sealed class SceneTextNote : Component
{
    public Color m_Color = Color.White;
    public int m_FontSize = 30;
    public int m_ShowDistance = 50;
    public string m_Text = "";
}

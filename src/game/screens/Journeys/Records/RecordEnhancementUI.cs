namespace RV58.Roguelike;

/// <summary>Something that makes the start of a journey easier.</summary>
public sealed class RecordEnhancementUI : Component
{
    private static readonly Color plain = Color.Parse("#241D22"), chosen = Color.Parse("#A3301F");

    public Label m_Cost = null!;
    public Label m_DescText = null!;
    public SceneObject m_Chosen = null!;

    /// <summary>In its box.</summary>
    public SceneObject Tick { get; set; } = null!;

    /// <param name="choose">Gets what shows whether it is chosen.</param>
    public void Show(RoguelikeEnhancement enhancement, Action<Action<bool>> choose)
    {
        (m_DescText.Text, m_Cost.Text) = (enhancement.desc ?? "", $"消耗成就点:{enhancement.cost}");
        Get<Button>()!.Clicked = () => choose(isChosen =>
        {
            m_Chosen.Active = Tick.Active = isChosen;
            m_DescText.Color = isChosen ? chosen : plain;
        });
    }
}

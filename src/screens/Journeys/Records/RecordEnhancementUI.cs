namespace RV58.Roguelike;

/// <summary>Something that makes the start of a journey easier.</summary>
public sealed class RecordEnhancementUI : Component
{
    public Label m_Cost = null!;
    public Label m_DescText = null!;
    public Toggle m_Toggle = null!;

    /// <param name="choose">Gets what shows whether it is chosen.</param>
    public void Show(RoguelikeEnhancement enhancement, Action<Action<bool>> choose)
    {
        (m_DescText.Text, m_Cost.Text) = (enhancement.desc ?? "", $"消耗成就点:{enhancement.cost}");
        Get<Button>()!.Clicked = () => choose(isChosen => m_Toggle.IsOn = isChosen);
    }
}

namespace QinglanValley;

/// <summary>Somebody's place in the arena.</summary>
public sealed class LeitaiItemUI : Component
{
    private const int Best = 3;

    public Button m_Button = null!;
    public Label m_RankText = null!;
    public Label m_NameText = null!;

    /// <summary>Behind the number of the best.</summary>
    public SceneObject Seal { get; set; } = null!;

    /// <summary>Marks the player himself.</summary>
    public SceneObject Own { get; set; } = null!;

    /// <summary>Marks the one whose team is shown.</summary>
    public SceneObject Chosen { get; set; } = null!;

    /// <param name="place">From 0.</param>
    public void Show(int place, LeitaiInfo entry, Action chosen)
    {
        Seal.Active = place < Best;
        var number = $"{place + 1}";
        m_RankText.Text = place < Best ? $"<color=#FFF3DC>{number}</color>" : number;
        m_NameText.Text = entry.ShowName ?? "";
        Own.Active = entry.Id == GameHostApiCtrl.Current?.Root?.Uid;
        m_Button.Clicked = chosen;
    }
}

namespace QinglanValley;

/// <summary>An orb in a list, the place for one, or a kind of orb.</summary>
public sealed class SynchroOrbItemUI : PieceItemUI
{
    /// <summary>Whether the active formation has it; of a kind, how many the player has.</summary>
    public Label m_EquippedText = null!;

    private static GameData? Player => GameHostApiCtrl.Current?.Root;

    public void BindInstance(SynchroOrbInstance? data, Action? onClick)
    {
        Show(data is null ? "" : $"+{data.Level}", data is null, data?.Data?.resourcepath, data?.Star, onClick);
        Plate(m_EquippedText, data is not null && data == Player?.GetEquippedSynchroOrb() ? "已装备" : "");
    }

    public void BindBean(SynchroOrbBean data, Action? onClick)
    {
        Show(data.showname ?? "", isEmpty: false, data.resourcepath, star: null, onClick);
        Plate(m_EquippedText, $"{Player?.SynchroOrbs.Count(orb => orb.BeanID == data.id) ?? 0}");
    }

    /// <summary>Does what the player's click does.</summary>
    public void TriggerClickEvent() => m_Button.Click();
}

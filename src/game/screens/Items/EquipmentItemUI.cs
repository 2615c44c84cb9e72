namespace QinglanValley;

/// <summary>A piece of equipment in a list, or the place for one.</summary>
public sealed class EquipmentItemUI : PieceItemUI
{
    public Label m_EquippedHeroText = null!;

    /// <summary>What it showed last; an empty place keeps it.</summary>
    [NotAuthored]
    public EquipmentInstance? Data { get; private set; }

    /// <param name="heroInstance">Who wears it: his name stands on it.</param>
    public void BindInstance(EquipmentInstance? data, Action? onClick, HeroInstance? heroInstance = null)
    {
        Data = data ?? Data;
        Show($"{data?.Level}", data is null, data?.Data?.resourcepath, data?.Star, onClick);
        Plate(m_EquippedHeroText, data is { IsEquipped: true } ? heroInstance?.showname ?? "" : "");
    }

    /// <inheritdoc cref="PieceItemUI.SetHighlight"/>
    public void SetStatus(bool isChosen) => SetHighlight(isChosen);
}

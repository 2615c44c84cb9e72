namespace QinglanValley;

/// <summary>One of the seven days, with its rewards: claimed, open today, or locked.</summary>
public sealed class CheckInDay : Component
{
    /// <summary>The picture over a day that can't be claimed.</summary>
    public Image Mask = null!;

    public SceneObject Lock = null!;
    public SceneObject Already = null!;
    public BonusItemUI[] Bonuses = null!;

    public void Show(string? bonus, bool isClaimed, bool isOpen)
    {
        Mask.Owner.Active = true;
        Mask.Enabled = !isOpen;
        Already.Active = isClaimed;
        Lock.Active = !isClaimed && !isOpen;
        Bonuses.Show(bonus);
    }
}

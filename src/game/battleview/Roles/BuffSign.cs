using K7.BattleGUI.BattleGrid;

namespace K7.BattleGUI;

/// <summary>Part of a buff's effect: its sign hangs below the status bar of whoever carries the effect.</summary>
public sealed class BuffSign : Component
{
    private BattleRoleStatBar? shownOn;

    public Sprite Icon = null!;
    public Color Color { get; set; } = Color.White;

    protected override void OnEnabled() => Show();

    /// <summary>The bar may come later than the buff.</summary>
    protected override void OnUpdate() => Show();

    protected override void OnDisabled()
    {
        shownOn.Alive()?.RemoveBadge(Icon.Name);
        shownOn = null;
    }

    private void Show()
    {
        if (!shownOn.IsGone() || Owner.GetAbove<BattleRoleView>()?.m_RoleStatBar.Alive() is not { } bar)
            return;
        shownOn = bar;
        bar.ShowBadge(Icon.Name, Icon, Color);
    }
}

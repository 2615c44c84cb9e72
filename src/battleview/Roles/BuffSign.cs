using K7.BattleGUI.BattleGrid;

namespace K7.BattleGUI;

/// <summary>Part of a buff's effect: its sign hangs below the status bar of whoever carries the effect.</summary>
public sealed class BuffSign : Component
{
    private BattleRoleStatBar? shownOn;

    public Sprite Icon = null!;
    public Color Color { get; set; } = Color.White;

    protected override void OnUpdate()
    {
        // The bar may come later than the buff.
        if (!shownOn.IsGone() || Owner.GetAbove<BattleRoleView>()?.m_RoleStatBar.Alive() is not { } bar)
            return;
        shownOn = bar;
        bar.ShowBadge(Icon.Name, Icon, Color);
    }

    protected override void OnDisabled()
    {
        shownOn.Alive()?.RemoveBadge(Icon.Name);
        shownOn = null;
    }
}

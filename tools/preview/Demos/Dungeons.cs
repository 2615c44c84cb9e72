using QinglanValley;

namespace Preview.Demos;

/// <summary>The second page of the main road: what it opened.</summary>
public sealed class Dungeons : Tower
{
    protected override int Won => 60;

    protected override void Show(InfiniteTowerPanel panel) => panel.m_FarmButton.Click();
}

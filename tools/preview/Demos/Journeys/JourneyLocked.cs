using Engine;
using QinglanValley;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>A journey that could be opened.</summary>
public sealed class JourneyLocked : Journeys
{
    public override void Build(World world)
    {
        base.Build(world);
        UIManager.Instance.GetWindow<RecordMainPanel>()!.m_RecordContent.Children[2].Owner.Get<Toggle>()!.IsOn = true;
    }
}

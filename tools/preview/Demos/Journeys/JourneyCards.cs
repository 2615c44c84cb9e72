using Engine;
using QinglanValley;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>The skills that can go along on a journey.</summary>
public sealed class JourneyCards : Journeys
{
    public override void Build(World world)
    {
        base.Build(world);
        var records = UIManager.Instance.GetWindow<RecordMainPanel>()!;
        records.m_EnhancementContent.Children[0].Owner.Get<Button>()!.Click();
        records.m_EnhancementContent.Children[3].Owner.Get<Button>()!.Click();
        for (var place = 0; place < 2; place++)
        {
            (place == 0 ? records.m_CustomeCard1 : records.m_CustomeCard2).Get<Button>()!.Click();
            if (place == 0)
                records.m_SelectCardContent.Children[0].Owner.Get<Button>()!.Click();
        }
    }
}

namespace Tools.UI.Card;

/// <summary>Lays all hands out again, for whoever tunes their parameters: with a click of the button below it, or while its slider moves.</summary>
public sealed class UiHandNotify : Component
{
    protected override void OnWake()
    {
        GetBelow<Button>()?.Clicked += Notify;
        GetBelow<Slider>()?.Changed += _ => Notify();
    }

    private void Notify() => Scenes.All<FanletHand>().ForEach(static hand => hand.NotifyPileChange());
}

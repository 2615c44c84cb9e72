namespace Preview.Demos;

/// <summary>A journey's first event.</summary>
public sealed class JourneyTalk : JourneyMap
{
    protected override void Open() => _ = Journey.ExcuteEvent(new("jieban", 5, 4, 3, 0), static () => { });
}

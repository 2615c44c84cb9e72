namespace QinglanValley;

/// <summary>Somebody who stands in the lobby and says a few words from time to time.</summary>
public sealed class GuideGirl : Component
{
    public void Show() => Owner.GetOrAdd<CanvasGroup>().Alpha = 1;
    public void Hide() => Owner.GetOrAdd<CanvasGroup>().Alpha = 0;
}

/*
 * Shakes the picture of an open AVGBackground and holds the story until that ends; with no such
 * window it completes at once.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>The background shakes.</summary>
public sealed class AVGShakeItem : BaseItem
{
    /// <summary>Seconds.</summary>
    public float Time;
    public float Strength;

    protected internal override async Task DoExecute()
    {
        if (UIManager.Instance.GetWindow<AVGBackground>() is { } background)
            await background.m_Background.Transform.Shake(Time, Strength);
    }
}

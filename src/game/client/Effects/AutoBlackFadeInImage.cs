namespace QinglanValley;

/// <summary>A picture that comes out of the dark.</summary>
public sealed class AutoBlackFadeInImage : Component
{
    public float m_Duration = 0.5f;

    protected override void OnStart()
    {
        var image = Get<Image>()!;
        var color = image.Color;
        image.Color = Color.Black;
        _ = image.ColorTo(color, m_Duration);
    }
}

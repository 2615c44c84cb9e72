namespace QinglanValley;

/// <summary>A small animation that runs in step with all others of its kind.</summary>
public sealed class CostItemWidget : Component
{
    private const int FramesPerSecond = 8;

    [Authored] private List<Sprite> _frames = [];

    private Image _image = null!;

    protected override void OnStart() => _image = Get<Image>()!;

    protected override void OnUpdate()
    {
        if (_frames.Count > 0 && _frames[(int)(Time.Now * FramesPerSecond) % _frames.Count] is { } frame)
            _image.Sprite = frame;
    }
}

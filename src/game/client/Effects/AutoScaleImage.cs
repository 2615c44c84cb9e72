namespace QinglanValley;

/// <summary>Breathes: grows and shrinks without end.</summary>
public sealed class AutoScaleImage : Component
{
    /// <summary>A breath takes 2π seconds at 1.</summary>
    public float speed = 1;

    /// <summary>How much it grows, against its size.</summary>
    public float scale = 0.2f;

    /// <summary>Whether the image unfolds first.</summary>
    public bool scaledAnim;

    private double? _startTime;

    protected override async void OnStart()
    {
        if (scaledAnim)
        {
            Transform.SetLocalScaleY(0);
            if (!await Transform.ScaleYTo(1, 0.7f).With(Ease.OutElastic))
                return;
            await Frame.Wait(1);
        }
        _startTime = World.Time.Now;
    }

    protected override void OnUpdate()
    {
        if (_startTime is { } start)
            Transform.LocalScale = Vector3.One * (1 + scale * MathF.Sin((float)(Time.Now - start) * speed));
    }
}

namespace Engine;

public record struct CameraBlend(BlendStyle Style, float Seconds)
{
    /// <summary>The share of the new view at a share of the time, for <see cref="BlendStyle.Custom"/>.</summary>
    public Ease Curve { get; set; }

    internal readonly float At(float t) => Style switch
    {
        BlendStyle.EaseInOut => Ease.InOut.At(t),
        BlendStyle.EaseIn => Ease.In.At(t),
        BlendStyle.EaseOut => Ease.Out.At(t),
        BlendStyle.HardIn => t * t * t * t,
        BlendStyle.HardOut => Ease.Snap.At(t),
        BlendStyle.Custom => Curve.At(t),
        _ => t,
    };
}

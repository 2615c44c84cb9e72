namespace Engine;

/// <summary>How one camera's view becomes another's.</summary>
public enum BlendStyle
{
    Cut = 0,
    EaseInOut = 1,
    EaseIn = 2,
    EaseOut = 3,
    HardIn = 4,
    HardOut = 5,
    Linear = 6,
    /// <summary>By <see cref="CameraBlend.Curve"/>.</summary>
    Custom = 7,
}

namespace ZiruZudidu;

/// <summary>How the view gets from one camera to the next.</summary>
public abstract class CameraWork
{
    /// <summary>From now on the view changes as the members below say; otherwise as it did the last time.</summary>
    public bool changeEffect;
    public BlendStyle blendHint;

    /// <summary>Seconds.</summary>
    public float switchTime;

    private protected static CameraBrain Brain =>
        Camera.Main?.Get<CameraBrain>() ?? throw new InvalidOperationException("The main camera has no CameraBrain");

    private protected void SetBlend()
    {
        if (changeEffect)
            Brain.DefaultBlend = new(blendHint, switchTime);
    }
}

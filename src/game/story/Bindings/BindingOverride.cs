namespace Scripts.GameMap;

/// <summary>Part of a map that comes later: while it is on, names of the map's table mean its own objects.</summary>
public abstract class BindingOverride : Component
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(3);

    private DateTimeOffset _lastOverride = DateTimeOffset.MinValue;

    protected override void OnEnabled() => Override();

    /// <summary>Not again within three seconds.</summary>
    public void Override()
    {
        var now = Time.Clock.GetUtcNow();
        if (now - _lastOverride < Pause)
            return;
        _lastOverride = now;
        Apply();
    }

    /// <summary>For authors.</summary>
    public void OverrideBinding() => Override();

    protected abstract void Apply();
}

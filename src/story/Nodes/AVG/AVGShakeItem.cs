namespace Scripts.GameMap.EventsGraph;

/// <summary>The background shakes.</summary>
public sealed class AVGShakeItem : AVGNodeBaseItem
{
    /// <summary>Seconds.</summary>
    public float Time;
    public float Strength;

    public override async Task DoExecute()
    {
        if (UIManager.Instance.GetWindow<AVGBackground>() is { } background)
            await background.m_Background.Transform.Shake(Time, Strength);
    }

    public override bool ContainsKey(string key) => false;
    public override bool NullCheck() => true;
}

namespace Scripts.GameMap.EventsGraph;

/// <summary>Turns and moves something that the function got as an argument.</summary>
public sealed class K7NodeMoveTo : K7SimpleNode
{
    private const float Seconds = 1;

    /// <summary>Whoever moves. The binding's key is the name of the argument.</summary>
    public BindingOption m_Target = new();

    // Only what is connected counts.

    /// <summary>Degrees to the right.</summary>
    [InPort] public int m_Rotation;

    /// <summary>How far ahead, as it looked before.</summary>
    [InPort] public int m_Distance;

    public override object? GetValue(Port output)
    {
        EngineConsole.Info(nameof(Node));
        return null;
    }

    public override bool ContainsKey(string key) => m_Target.m_BindingKey.Contains(key, StringComparison.Ordinal);

    protected internal override async Task DoExecute()
    {
        var scope = GameChapterConfig.Instance.GetCurrentScopeValues() ?? throw new InvalidOperationException("No function runs");
        if (scope[m_Target.m_BindingKey] is not BindingOption option)
            return;
        var thing = (SceneObjectBindingV2.Current?.GetObj(option.m_Group, option.m_BindingKey)).OrThrow($"{option.m_Group}/{option.m_BindingKey}").Transform;
        var place = thing.Position + thing.Forward * GetInputValue<int>(nameof(m_Distance));
        _ = thing.RotateTo(new Vector3(0, thing.Euler.y + GetInputValue<int>(nameof(m_Rotation)), 0), 0);
        await thing.LocalMoveTo(place, Seconds);
    }
}

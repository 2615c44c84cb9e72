namespace Scripts.GameMap.EventsGraph;

/// <summary>Kept in older graphs.</summary>
public sealed class FunctionArgvValue
{
    public ScopeValueType Type;
    public string Key = "";
    public string Value = "";
}

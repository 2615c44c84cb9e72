namespace Scripts.GameMap.EventsGraph;

/// <summary>What an argument of a function graph is. Numbers travel as texts.</summary>
public enum ScopeValueType
{
    Key = 0,
    Flag = 1,
    Int = 2,
    String = 3,
    Float = 4,
}

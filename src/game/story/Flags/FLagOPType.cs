namespace Scripts.GameMap.EventsGraph;

/// <summary>What can be done to a flag.</summary>
public enum FLagOPType
{
    /// <summary>The flag is there, as 0.</summary>
    ADD_FLAG = 0,
    INCREMENT = 1,
    DECREMENT = 2,
    SET_FLAG = 3,
}

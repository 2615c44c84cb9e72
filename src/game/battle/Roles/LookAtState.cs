namespace K7.BattleSystem;

/// <summary>Where a role looks while it moves.</summary>
public enum LookAtState
{
    Backward = -1,
    NoChange = 0,
    Forward = 1,
}

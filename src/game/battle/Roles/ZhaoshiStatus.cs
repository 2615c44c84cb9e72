namespace K7.BattleSystem;

/// <summary>Whether a skill can be cast.</summary>
public enum ZhaoshiStatus
{
    UNABLE = -2,

    /// <summary>The role's team has too little rage.</summary>
    NoPower = -1,
    CD = 0,
    OK = 1,
}

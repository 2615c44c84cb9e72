namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>What a room is made with.</summary>
public sealed class LumoLogicSetupType
{
    /// <summary>Where the room tells how its links did.</summary>
    public string? KCPSummarySendURL { get; set; }

    /// <summary>The player's.</summary>
    public string? Token { get; set; }

    /// <summary>How long an empty room lives.</summary>
    public int NoUserExpiredMS { get; set; }
}

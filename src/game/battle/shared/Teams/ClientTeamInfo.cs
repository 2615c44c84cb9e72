namespace K7.BattleSystem.ServerShared;

/// <summary>One side before a battle.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class ClientTeamInfo
{
    public List<ClientRoleInfo> Roles = [];
    public List<ClientCardInfo> Cards = [];

    /// <summary>The player's level.</summary>
    public int TeamLevel = 1;

    /// <summary>0 fights on the left, 1 on the right.</summary>
    public int TeamId;

    /// <summary>Nobody plays its cards by hand.</summary>
    public bool IsAI;

    /// <summary>Bonuses by name.</summary>
    public Dictionary<string, double> ValueDict = [];

    public string? teamInfo;

    public override string ToString() => $"team:{TeamId}, roles:{Roles} cards:{Cards} teamInfo:{teamInfo}";
}

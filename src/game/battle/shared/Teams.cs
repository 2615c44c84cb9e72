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

/// <summary>A role that a side brings along.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class ClientRoleInfo
{
    public string? RoleKey;
    public int Level;

    /// <summary>The role's final attributes by name. Without any it has those of its table row.</summary>
    public Dictionary<string, double> ValueDict = [];

    /// <summary>Keys of talents beside its own.</summary>
    public List<string> ExtraTalents = [];

    public ClientRoleInfo() { }

    public ClientRoleInfo(string roleKey, int level = 1) => (RoleKey, Level) = (roleKey, level);

    public ClientRoleInfo(string roleKey, int level, Dictionary<string, double> valueDict) : this(roleKey, level) =>
        ValueDict = valueDict;

    public ClientRoleInfo(string roleKey, int level, Dictionary<string, double> valueDict, List<string> extraTalents)
        : this(roleKey, level, valueDict) => ExtraTalents = extraTalents;

    public override string ToString() => RoleKey ?? "";
}

/// <summary>A skill card that a side brings along.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class ClientCardInfo
{
    public string? CardKey;
    public int Level;

    public ClientCardInfo() { }

    public ClientCardInfo(string cardKey, int level = 1) => (CardKey, Level) = (cardKey, level);

    public override string ToString() => CardKey ?? "";
}

namespace K7.BattleSystem.ServerShared;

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

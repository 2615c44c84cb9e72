namespace K7.BattleGUI;

/// <summary>How everything stood when a battle was over.</summary>
public sealed class BattleResultInfo
{
    public FieldInfo? FieldInfo { get; init; }
    public Dictionary<int, TeamInfo> TeamInfoDic { get; init; } = [];
    public Dictionary<int, RoleInfo> RoleInfoDic { get; init; } = [];
    public Dictionary<int, CardInfo> CardInfoDic { get; init; } = [];
}

namespace K7.BattleSystem.ServerShared;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class ClientJoinMessage : GameMessage
{
    public string? Id;
    public string[]? PlayerNames;
    public string? BattleFieldKey;
    public ClientTeamInfo? TeamInfo;
    public ClientTeamInfo? EnemyInfo;
    public int BattleType;

    public ClientJoinMessage() => StateCode = MsgCode.CLIENT_JOIN;
}

namespace K7.BattleSystem.ServerShared;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class BattleSyncMessage : GameMessage
{
    public FieldInfo? FieldInfoInfo;
    public TeamInfo[]? TeamInfos;
    public RoleInfo[]? RoleInfos;
    public CardInfo[]? CardInfos;

    public BattleSyncMessage() => StateCode = MsgCode.BATTLE_SYNC;
}

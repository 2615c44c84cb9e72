namespace K7.BattleSystem.ServerShared;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class BattleInitMessage : GameMessage
{
    public string[]? TeamInfos;
    public string? BattleFieldKey;

    public BattleInitMessage() => StateCode = MsgCode.BATTLE_INIT;
}

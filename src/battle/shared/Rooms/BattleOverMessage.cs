namespace K7.BattleSystem.ServerShared;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class BattleOverMessage : GameMessage
{
    public int WinTeam;

    public BattleOverMessage() => StateCode = MsgCode.BATTLE_OVER;
}

namespace K7.BattleSystem.ServerShared;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class HeartBeatMessage : GameMessage
{
    public int count;
}

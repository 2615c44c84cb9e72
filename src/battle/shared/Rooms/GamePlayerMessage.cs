namespace K7.BattleSystem.ServerShared;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class GamePlayerMessage : GameMessage
{
    public string Player = "";
    public string[]? PlayerNames;

    public GamePlayerMessage() : this(MsgCode.USER_JOIN, "") { }

    public GamePlayerMessage(int code, string player) => (StateCode, Player) = (code, player);
}

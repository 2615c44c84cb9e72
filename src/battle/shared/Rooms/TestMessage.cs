/*
 * Carries one integer and marks itself with MsgCode.TEST when constructed.
 */
namespace K7.BattleSystem.ServerShared;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class TestMessage : GameMessage
{
    public int Index;

    public TestMessage() => StateCode = MsgCode.TEST;
}

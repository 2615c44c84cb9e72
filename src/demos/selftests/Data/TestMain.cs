/*
 * Writes two derived messages with the base class as the declared type and reads them back as that
 * base; equal runtime types and equal JSON show that neither the subclass nor its fields got lost.
 */
using KXProtoBuf;

namespace KXFrameWork.ProtoBufTest;

/// <summary>Who reads a message as its base gets the whole of it.</summary>
public static class TestMain
{
    public static void Do()
    {
        Check(new MWSMsgUseMedecine { DeltaHp = 1, DeltaMp = 2, DeltaNuqi = 3, Msg = "abc" });
        Check(new MWSMsgRegister { Uid = 11, Msg = "bcd", Token = "qinglan" });
    }

    private static void Check(MWServerMsgBase message)
    {
        var stream = new MemoryStream();
        Serializer.Serialize(stream, message);
        // Reading starts at the current position, which is the end after writing.
        stream.Position = 0;
        var copy = Serializer.Deserialize<MWServerMsgBase>(stream);
        SelfTests.Check.Equal(message.GetType(), copy?.GetType());
        SelfTests.Check.Equal(KXJsonFacade.ToJson(message), KXJsonFacade.ToJson(copy));
    }
}

namespace KXFrameWork.Net;

// A datagram, numbers high byte first: the tag, a slot with its secret, which this client leaves at 0, the number of the
// ping, when it was sent, and anything behind that.
public sealed partial class UDPPingClientLite
{
    public const int PROTOCAL_TAG = 0x709B84C5;

    /// <summary>How much of a datagram is sent back.</summary>
    internal const int AnswerSize = 32;
    private const int MaxSize = 1024;

    private const int SlotAt = 4;
    private const int SecretAt = 8;
    private const int SeqAt = 12;
    private const int TimeAt = 16;

    public static void EncodeHead(byte[] data, int slotId, int secret, int type)
    {
        BinOp.EncodeInt(PROTOCAL_TAG, data, 0);
        BinOp.EncodeInt(slotId, data, SlotAt);
        BinOp.EncodeInt(secret, data, SecretAt);
        BinOp.EncodeInt(type, data, SeqAt);
    }

    public static void EncodeEach(byte[] data, int seq)
    {
        BinOp.EncodeInt(seq, data, SeqAt);
        BinOp.EncodeLong(SharedG.TS, data, TimeAt);
    }

    /// <param name="ts">When it was sent.</param>
    public static void Decode(byte[] data, out int seq, out long ts)
    {
        seq = BinOp.DecodeInt(data, SeqAt);
        ts = BinOp.DecodeLong(data, TimeAt);
    }
}

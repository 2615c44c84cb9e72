using KXFrameWork.Scut.Inner;
using KXFrameWork.Scut.RPC;
using KXProtoBuf;

namespace Rpc.Tests.Runtime.Net;

public class NetPackerTests
{
    private const string Owner = "NetPackerTests";
    private static readonly TDES Cipher = TDES.Create("key");

    [Theory]
    [InlineData(false, "", "06000000746D2F8B0800")]
    [InlineData(false, "616263", "09000000746D2F8B0800616263")]
    [InlineData(true, "616263", "03000000616263")]
    public void A_frame_is_what_servers_expect(bool oldProtocol, string body, string frame) =>
        Assert.Equal(frame, Convert.ToHexString(NetPacker.ZipCryptAddLength(
            oldProtocol, Convert.FromHexString(body), zipped: false, null, encryped: true, null, out _, out _)));

    [Theory]
    [InlineData(false, false, false)]
    [InlineData(false, false, true)]
    [InlineData(false, true, false)]
    [InlineData(false, true, true)]
    [InlineData(true, true, false)]
    [InlineData(true, false, false)]
    public void What_was_framed_is_read_back(bool oldProtocol, bool zips, bool encrypts)
    {
        byte[] payload = [.. Enumerable.Range(0, 3000).Select(i => (byte)(i / 7))];
        var buffer = Rent(payload);
        NetPacker.ZipCryptAddLength(
            oldProtocol, ref buffer, zips, oldProtocol ? KXPackToolRaw.SysZipRAWOldClientAndDispose : KXPackToolRaw.SysZipRAWAndDispose,
            encrypts, Cipher.EncrytFirst1K, out _, out _);
        Assert.Equal(buffer.Size - 4, BitConverter.ToInt32(buffer.ToSpan()));
        buffer.Forward(4);
        var frame = buffer.ToArray;

        var stream = NetPacker.DecrypeDezipWithoutLengthToStream(
            forceOldProto: false, null, ref buffer, Cipher.CreateDecryptFirstStreamAndReturnThis,
            out var encrypted, out var zipped, out var old, out _, out _, runInOldClient: false);
        using (stream)
            Assert.Equal(payload, stream.ReadToEnd());
        Assert.Equal((encrypts, zips, oldProtocol), (encrypted, zipped, old));

        var array = NetPacker.DecrypeDezipWithoutLength(
            forceOldProto: false, null, frame, KXPackToolRaw.DeSysZipRAW, Cipher.DecryptFirst,
            out var offset, out encrypted, out zipped, out old, out _, out _, runInOldClient: false);
        Assert.Equal(payload, array[offset..]);
        Assert.Equal((encrypts, zips, oldProtocol), (encrypted, zipped, old));
    }

    [Theory]
    [InlineData("", "", true)]
    [InlineData("61", "61", true)]
    [InlineData("616263646566", "616263646566", true)]
    [InlineData("746D6162", "6162", true)]
    [InlineData("746D2F8B0800", "", false)]
    public void What_nobody_knows_is_the_old_protocol(string body, string payload, bool isOld)
    {
        var buffer = Rent(Convert.FromHexString(body));
        using var stream = NetPacker.DecrypeDezipWithoutLengthToStream(
            false, null, ref buffer, null, out _, out _, out var old, out _, out _, false);
        Assert.Equal(payload, Convert.ToHexString(stream.ReadToEnd()));
        Assert.Equal(isOld, old);
    }

    [Fact]
    public void An_encrypted_frame_needs_a_decrypter()
    {
        var buffer = Rent("jm12345678"u8.ToArray());
        Assert.Throws<AppCodeBugException>(() => NetPacker.DecrypeDezipWithoutLengthToStream(
            false, null, ref buffer, null, out _, out _, out _, out _, out _, false));
        Assert.Null(buffer.Data);
    }

    [Fact]
    public void Boxed_values_travel_as_messages()
    {
        var box = Serializer.DeepClone(new Boxed<int, string>(1, "a"))!;
        Assert.Equal("1, a", box.ToStringG());
    }

    private static BufferFromPool Rent(byte[] data)
    {
        var buffer = BufferFromPool.Rent(Owner, data.Length);
        buffer.Append(data);
        return buffer;
    }
}

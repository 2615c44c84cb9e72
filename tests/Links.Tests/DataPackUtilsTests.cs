/*
 * Pins down the byte format of the packing layer: messages, acknowledgements, pings and handshakes
 * must match fixed hex, and cut or damaged data must be refused. The clock and the random byte are
 * fixed, so the same bytes come out each time. Unpacking works in place: UnPackUDPData turns the
 * array it is given into plain data, and the next call reads that same array. The order of the
 * calls therefore matters, and a test that needs the packed bytes again works on copies.
 */
using System.Net;
using System.Text;

namespace Links.Tests;

public class DataPackUtilsTests
{
    private const string Ping = "015a9595959595979797979aab9bb585ab9bb582b88cbe8ab8b8b8b8";

    private static readonly Random random = new Always5A();

    [Fact]
    public void A_message_and_its_acknowledgement_have_these_bytes()
    {
        var datagrams = new List<string>();
        // Both engines write to one list, so it holds the server's datagram first and the client's
        // second. The clock stands at 1000 because the time goes into the bytes.
        KCPLib Engine(bool clientSide)
        {
            var engine = new KCPLib(() => 1000, clientSide, (number, segments) =>
            {
                // Kept as hex, because the buffer is disposed when the callback returns.
                using var packed = DataPackUtils.PackKCPDownData2UDPData(random, 0x1234, 0x56, segments, number);
                datagrams.Add(Hex(packed));
            });
            engine.WndSize(64, 1024);
            return engine;
        }
        using KCPLib server = Engine(false), client = Engine(true);

        using (var message = DataPackUtils.ConvertAppData2KCPUpData(KCPUpDataTypeTag.APP, "青岚"u8, tryZip: true, 7))
            server.Send(message.Data.AsSpan(0, message.Size), 7);
        // Send only queues the message; the datagram comes out in Update.
        server.Update(out _);
        var received = Convert.FromHexString(datagrams[0]);
        // Has to come first: it makes the array readable in place for the call that takes the two
        // numbers out again.
        Assert.True(DataPackUtils.UnPackUDPData(received, received.Length, out var type));
        Assert.Equal(UDPDataTypeTag.KCP, type);
        Assert.True(DataPackUtils.UnPackDecryptedUDPData2KCPDownData(received, out var remote, out var local));
        Assert.Equal((0x1234, 0x56), (remote, local));
        client.Input(received.AsSpan(DataPackUtils.KCPDOWN_DATA_OFFSET));
        var text = new byte[client.PeekSize()];
        client.Recv(text);
        // The text lies behind a three-byte header, and its two characters take three bytes each.
        Assert.Equal("青岚", Encoding.UTF8.GetString(text, 3, 6));
        // This Update sends the client's acknowledgement, the second datagram in the list.
        client.Update(out _);

        Assert.Equal(
            [
                "015ac9c9c9c9c9c8fceeb8e9e9e9ed0506060606060606060606060f0f08080d0d0ae37eec09bb21",
                "015ae2e2e2e2e2e3d7c593c1c1c1c52d2e2e2e2e2e2e2e2f2f2f2f2f2fd3d2",
            ],
            datagrams);
    }

    [Fact]
    public void A_ping_comes_back_as_a_pong_of_the_same_size()
    {
        var address = new IPEndPoint(IPAddress.Parse("10.0.0.7"), 4242);
        using var ping = DataPackUtils.PackUDPPing(random, address, new byte[20]);
        Assert.Equal(Ping, Hex(ping));

        Assert.True(DataPackUtils.UnPackUDPData(ping.Data!, ping.Size, out var type));
        Assert.Equal(UDPDataTypeTag.PING, type);
        // The pong is written over the ping in the same buffer, so the hex below shows the pong,
        // and the size can't have grown.
        Assert.Equal(address, DataPackUtils.ConvertDecrypedPingUDP2Pong(ping.Data!, ping.Size, random));
        Assert.Equal("015a7f7f7f7f7f7c7c7c7c7140705e6e40705e695367556153535353", Hex(ping));
    }

    [Fact]
    public void A_ping_without_an_address_gets_no_answer()
    {
        // Read as a big-endian int, the four bytes 7F FF FF FF are int.MaxValue and FF FF FF FF
        // are -1. Only three bytes follow, so no address can be taken from them.
        foreach (var length in new byte[] { 0x7F, 0xFF })
        {
            byte[] ping = [1, 0, 0, 0, 0, 0, 0, 2, length, 0xFF, 0xFF, 0xFF, 65, 65, 65];
            Assert.Null(DataPackUtils.ConvertDecrypedPingUDP2Pong(ping, ping.Length, random));
        }
    }

    [Fact]
    public void A_datagram_that_was_changed_or_cut_is_refused()
    {
        var good = Convert.FromHexString(Ping);
        // One number serves as a length to cut to, from 0 to one byte short, and as the position
        // of the byte to change.
        for (var at = 0; at < good.Length; at++)
        {
            Assert.False(DataPackUtils.UnPackUDPData(good.ToArray(), at, out _));
            var bad = good.ToArray();
            bad[at] ^= 0x10;
            // Number and random byte aren't checked; each byte is mixed into the next, so most changes show all the same.
            if (at is 0 or >= 7)
                Assert.False(DataPackUtils.UnPackUDPData(bad, bad.Length, out _));
        }
    }

    /// <summary>
    /// One byte gains nothing from compression. 65,535 is the largest size that fits in two bytes,
    /// so 65,536 goes as it is although it would shrink well.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(5_000, true)]
    [InlineData(65_535, true)]
    [InlineData(65_536, false)]
    public void Messages_are_compressed_when_that_pays_and_their_size_can_be_written(int size, bool zipped)
    {
        var data = new byte[size];
        using var message = DataPackUtils.ConvertAppData2KCPUpData(KCPUpDataTypeTag.APP, data, tryZip: true, 1);
        Assert.True(DataPackUtils.TryUnPackKCPUpData2AppData(message.Data.AsSpan(0, message.Size), out var type));
        Assert.Equal(zipped ? KCPUpDataTypeTag.APPZIPPED : KCPUpDataTypeTag.APP, type);
        if (!zipped)
        {
            // The header is three bytes: the type and a two-byte number.
            Assert.Equal(size + 3, message.Size);
            return;
        }
        // The size leaves out the three header bytes that the offset skips.
        using var back = DataPackUtils.UnzipAppData(message.Data!, DataPackUtils.APP_DATA_OFFSET, message.Size - 3);
        Assert.Equal(data, back!.GetCommonBytes());
        // Cut off, or with more in it than announced.
        Assert.Null(DataPackUtils.UnzipAppData(message.Data!, DataPackUtils.APP_DATA_OFFSET, message.Size - 9));
        // The announced size starts right behind the header. With its first byte zeroed it
        // promises less than the compressed data hold, which must give null rather than a
        // shortened result.
        message.Data![3] = 0;
        Assert.Null(DataPackUtils.UnzipAppData(message.Data!, DataPackUtils.APP_DATA_OFFSET, message.Size - 3));
    }

    /// <summary>
    /// Nothing at all, a size without data, and a size followed by bytes that don't unpack. Two hex
    /// digits make a byte, hence half the length of the text.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("0009")]
    [InlineData("0009" + "00000000")]
    [InlineData("0009" + "78bb" + "0102030405")]
    public void Damaged_compressed_data_are_none(string data) => Assert.Null(DataPackUtils.UnzipAppData(Convert.FromHexString(data), 0, data.Length / 2));

    [Fact]
    public void Data_that_dont_compress_go_as_they_are()
    {
        var data = new byte[60_000];
        // Noise doesn't shrink, and the fixed seed makes it the same noise each time.
        new Random(1).NextBytes(data);
        using var message = DataPackUtils.ConvertAppData2KCPUpData(KCPUpDataTypeTag.APP, data, tryZip: true, 1);
        Assert.Equal((KCPUpDataTypeTag.APP, data.Length + 3), ((KCPUpDataTypeTag)message.Data![0], message.Size));
        // 65,536 bytes are still taken in the test above, so this is the first size that is
        // refused. Assert.Throws wants exactly Exception, not a type derived from it.
        Assert.Throws<Exception>(() =>
            DataPackUtils.ConvertAppData2KCPUpData(KCPUpDataTypeTag.APP, new byte[65_537], tryZip: true, 1));
    }

    [Fact]
    public void Traces_show_each_segment_and_what_is_none()
    {
        var datagrams = new List<byte[]>();
        using var engine = new KCPLib(() => 1000, clientSide: false, (_, segments) => datagrams.Add(segments.ToArray()));
        engine.NoDelay(true, 0, 0, noCogWin: true);
        // 33 bytes, one more than the trace shows: it prints the 20 header bytes, a star, and 64
        // digits, which are 32 bytes. In the header 2100 is the length 33 and 0700 the number 7,
        // low byte first.
        engine.Send(new byte[33], 7);
        engine.Send([1, 2], 8);
        engine.Update(out _);
        const string First = " ^51004000E80300000000000000000000210007" + "00*", Second = " ^51004000E8030000010000000000000002000800*0102";
        Assert.Equal(First + new string('0', 64) + Second, KCPPackUtils.SplitKCPDownBuffer(datagrams[0]));
        // 20 header bytes and 33 of data make 53, so 54 leaves a single byte of the second
        // segment, 51, which is reported as no valid packet.
        Assert.Equal(First + new string('0', 64) + " 非法包 [51]", KCPPackUtils.SplitKCPDownBuffer(datagrams[0].AsSpan(0, 54)));
    }

    [Fact]
    public void The_first_handshake_has_these_bytes()
    {
        var handShake = new HandShake1Data(
            "10.0.0.7:4242", 0xABCD, true, 100, 200, new(638_000_000_000_000_000, DateTimeKind.Utc), new byte[] { 9, 8 });
        var data = DataPackUtils.PackHandShakeData(handShake);
        // The address length 13 is written low byte first, 0d000000, but the numbers after the
        // text high byte first: 0000abcd, then 100 as 00000064 and 200 as 000000c8. True follows
        // as 01, and the app data 9 and 8 come last without a length.
        Assert.Equal(
            "0d00000031302e302e302e373a343234320000abcd00000064000000c80108daa19ea6b300000908",
            Convert.ToHexStringLower(data));

        var back = DataPackUtils.TryUnpackHandShakeData(data);
        // AppData is blanked on both sides, because record equality wouldn't compare its content.
        // The next line does that.
        Assert.Equal(handShake with { AppData = default }, back! with { AppData = default });
        Assert.Equal([9, 8], back.AppData.ToArray());

        // A length that isn't there.
        data.AsSpan(0, 4).Fill(0xFF);
        Assert.Null(DataPackUtils.TryUnpackHandShakeData(data));
        Assert.Null(DataPackUtils.TryUnpackHandShakeData(data.AsMemory(0, 24)));
    }

    [Fact]
    public void A_server_can_answer_a_greeting_before_it_has_an_engine()
    {
        // The engines read this variable through their clock, so the test moves time by changing
        // it.
        var now = 1000u;
        byte[] first = [];
        using var client = new KCPLib(() => now, clientSide: true, (_, segments) => first = segments.ToArray());
        // The callback runs inside Update, so when this returns, first holds the datagram just
        // made.
        void Send(KCPUpDataTypeTag type, ushort seq)
        {
            using var message = DataPackUtils.ConvertAppData2KCPUpData(type, [1, 2, 3], tryZip: false, seq);
            client.Send(message.Data.AsSpan(0, message.Size), seq);
            client.Update(out _);
        }
        Send(KCPUpDataTypeTag.HANDSHAKE1, 0);
        Assert.True(DataPackUtils.IsHandShake1Data(DefaultLogger.One, first, out var ts));
        Assert.False(DataPackUtils.IsHandShake1Data(DefaultLogger.One, first.AsSpan(0, first.Length - 1), out _));

        // The acknowledgement carries the time of the greeting, 1000, and reaches the client at
        // 1040. That gives the round trip of 40 checked below, with nothing left to be
        // acknowledged.
        now += 40;
        using (var ack = KCPPackUtils.CreateHandShake1ACK(ts))
            client.Input(ack.Data.AsSpan(0, ack.Size));
        Assert.Equal((0, 40, KCPGlobalOptions.RecvWindow), (client.WaitSnd, client.LastRtt, client.RemoteReceiveQueueFreeSlots));
        // What comes later is no greeting, nor is another message that comes first.
        Send(KCPUpDataTypeTag.APP, 1);
        Assert.False(DataPackUtils.IsHandShake1Data(DefaultLogger.One, first, out _));
        // A new engine, so its message is the first in order and differs from a greeting only in
        // its type.
        using var stranger = new KCPLib(() => now, clientSide: true, (_, segments) => first = segments.ToArray());
        stranger.Send([(byte)KCPUpDataTypeTag.APP, 0, 0, 1], 0);
        stranger.Update(out _);
        Assert.False(DataPackUtils.IsHandShake1Data(DefaultLogger.One, first, out _));
    }

    [Fact]
    public void The_third_handshake_tells_all_about_the_use_however_long()
    {
        // The character takes three bytes in UTF-8, so the description alone has 1,500.
        var usage = new Usage { RemoteURI = "10.0.0.7-4242", UserName = "阿青", UsageDesc = new('长', 500) };
        usage.KVDict["房间"] = "7";
        using var message = DataPackUtils.GetHandShakeData3(usage, 2);

        var back = new Usage();
        Assert.True(DataPackUtils.TryUnpackHandShake3Data(message.Data!, 3, message.Size - 3, back));
        // KCPSumUploadHost was never set: null goes in and an empty text comes out.
        Assert.Equal(
            (usage.RemoteURI, usage.UserName, usage.UsageDesc, ""),
            (back.RemoteURI, back.UserName, back.UsageDesc, back.KCPSumUploadHost));
        Assert.Equal(usage.KVDict, back.KVDict);
        // Only 40 bytes are offered, which end long before the description does.
        Assert.False(DataPackUtils.TryUnpackHandShake3Data(message.Data!, 3, 40, new Usage()));
    }

    /// <summary>
    /// The buffer may be larger than its content, so only Size bytes count.
    /// </summary>
    private static string Hex(SmartBuffer buffer) => Convert.ToHexStringLower(buffer.Data!, 0, buffer.Size);

    private sealed class Always5A : Random
    {
        /// <summary>
        /// Fixes just the Next without arguments. Packing code that drew its byte by another method
        /// would get varying numbers, and the expected hex would no longer match.
        /// </summary>
        public override int Next() => 0x5A;
    }

    private sealed class Usage : IHasUsageInfo
    {
        public string? RemoteURI { get; set; }
        public string? UserName { get; set; }
        public string? UsageDesc { get; set; }
        public string? KCPSumUploadHost { get; set; }
        public Dictionary<string, string> KVDict { get; } = [];
    }
}

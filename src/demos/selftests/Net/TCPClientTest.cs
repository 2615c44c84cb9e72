using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Merrow.Test;

/// <summary>Sends a <see cref="TCPServer"/> frames of growing size, with digests, and reads its answers.</summary>
public static class TCPClientTest
{
    internal static readonly byte[] Head = [.. "_KXFRAMEWORK_TCPTEST"u8];
    internal static readonly byte[] Bye = [.. "_KXFRAMEWORK_TCPTEST_BYE"u8];

    private const int Frames = 16, FrameStep = 1024, LongestAnswer = 1024;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("TCPTestCli");

    /// <param name="onSockCreated">May keep the client and dispose of it, which ends the test.</param>
    /// <returns>All answers were right. Never throws.</returns>
    public static bool Do(string host, int port, ITCPClientFactory factory, Action<ITCPClient>? onSockCreated = null)
    {
        using var watch = ExeTimerS.Get();
        var socket = "NA";
        try
        {
            using var client = factory.Create(host, port);
            onSockCreated?.Invoke(client);
            client.Connect();
            socket = "NoDelay[{0}] SndTimeout[{1}] SndBuf[{2}] Linger[{3}, {4}]@{5}".f(
                client.Socket.NoDelay, client.Socket.SendTimeout, client.Socket.SendBufferSize, client.Socket.LingerState?.Enabled, client.Socket.LingerState?.LingerTime, client.GetType().Name);
            logger.Info(">> 头[{0}]", Head.Length);
            client.Send(Head);
            for (var size = FrameStep; size <= Frames * FrameStep; size += FrameStep)
            {
                logger.Info(">> {0}", size);
                var data = RandomNumberGenerator.GetBytes(size - MD5.HashSizeInBytes);
                Check.Equal(size.ToString(CultureInfo.InvariantCulture), Ask(client, [.. MD5.HashData(data), .. data]));
            }
            Check.Equal("Bye", Ask(client, Bye));
            return true;
        }
        catch (ObjectDisposedException)
        {
            logger.Warn("测试被强制终止");
        }
        catch (Exception e)
        {
            logger.Error(e, "测试出现异常");
        }
        finally
        {
            logger.Info("测试线程结束[{0}:{1}], 耗时[{2}] {3}", host, port, watch.ElapsedStr, socket);
        }
        return false;
    }

    internal static byte[] Frame(ReadOnlySpan<byte> payload)
    {
        var frame = new byte[sizeof(int) + payload.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, payload.Length);
        payload.CopyTo(frame.AsSpan(sizeof(int)));
        return frame;
    }

    private static string Ask(ITCPClient client, byte[] payload)
    {
        client.Send(Frame(payload));
        var length = BinaryPrimitives.ReadInt32LittleEndian(Read(client, sizeof(int)));
        Check.True(length is >= 0 and <= LongestAnswer);
        var answer = Encoding.UTF8.GetString(Read(client, length));
        logger.Info("{0}", "<< " + answer);
        return answer;
    }

    private static byte[] Read(ITCPClient client, int count)
    {
        var bytes = new byte[count];
        for (var got = 0; got < count;)
            got += client.Receive(bytes.AsSpan(got)) is var some and > 0 ? some : throw new Exception("服务端断开Socket");
        return bytes;
    }
}

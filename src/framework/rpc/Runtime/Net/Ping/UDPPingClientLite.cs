using System.Net.Sockets;

namespace KXFrameWork.Net;

/// <summary>
/// Measures the way to a <see cref="UDPPingServerLite"/> and back: sends numbered datagrams in intervals and times what
/// returns.
/// </summary>
/// <param name="interval">In milliseconds.</param>
/// <param name="pingSize">Of a datagram, from 32 to 1024 bytes; answers have 32.</param>
/// <param name="keepRecords">Whether <see cref="Records"/> lists each answer in the end.</param>
public sealed class UDPPingClientLite( string serverIp, int serverPort, int interval, int maxPingCount, int pingSize, bool keepRecords)
{
    /// <summary>How long the last answers may take.</summary>
    private const int LastAnswerMs = 1000;

    public const int PROTOCAL_TAG = 0x709B84C5;

    /// <summary>How much of a datagram is sent back.</summary>
    internal const int AnswerSize = 32;
    private const int MaxSize = 1024;

    private const int SlotAt = 4;
    private const int SecretAt = 8;
    private const int SeqAt = 12;
    private const int TimeAt = 16;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("UdpPingCli");

    private readonly ManualResetEvent stopEvent = new(false);
    private readonly Lock sync = new();
    private readonly List<Record>? records = keepRecords ? new(maxPingCount) : null;
    private KXThread? thread;

    public ManualResetEvent CompletedEvent { get; } = new(false);

    /// <summary>A table of the answers as CSV, when the run has ended.</summary>
    public string? Records { get; private set; }

    public PingStatus FinalStatus { get; } = new();

    /// <summary>Since <see cref="ResetStatus"/>.</summary>
    public PingStatus Status { get; } = new();

    private bool Stopping => stopEvent.WaitOne(0);

    public UDPPingClientLite Start()
    {
        thread = new KXThread("UDPPingClient", Run);
        thread.Start();
        return this;
    }

    /// <summary>Returns when the run has ended.</summary>
    public void Stop()
    {
        if (thread is null)
            return;
        stopEvent.Set();
        CompletedEvent.WaitOne();
    }

    public void ResetStatus()
    {
        lock (sync)
            Status.Reset();
    }

    /// <summary>Pings and tells the log every second how it goes.</summary>
    public static string? SelfTest(string server, int port, int interval, int maxPingCount)
    {
        var client = new UDPPingClientLite(server, port, interval, maxPingCount, pingSize: 64, keepRecords: true).Start();
        while (!client.CompletedEvent.WaitOne(1000))
        {
            logger.Info($"RTT{client.Status}");
            client.ResetStatus();
        }
        logger.Info($"总RTT{client.FinalStatus}");
        return client.Records;
    }

    private void Run()
    {
        try
        {
            using var socket = TryConnect();
            if (socket is null)
                return;
            ReceiveAll(socket).NoOp();
            SendAll(socket);
            stopEvent.Set();
        }
        finally
        {
            CompletedEvent.Set();
        }
    }

    private UdpClient? TryConnect()
    {
        UdpClient? socket = null;
        try
        {
            socket = new UdpClient(serverIp, serverPort);
            NetUtilsG.DisableUDP_CONN_RESET(socket);
            return socket;
        }
        catch (Exception e)
        {
            logger.Error(e, "UDP连接失败 [{0}:{1}]", serverIp, serverPort);
            return null;
        }
    }

    private void SendAll(UdpClient socket)
    {
        logger.Info(
            "乒开始 [{0}:{1}] {2}毫 {3}B {4}", serverIp, serverPort, interval, pingSize,
            keepRecords ? " 最多记录" + maxPingCount : "记录✗");
        var datagram = new byte[Math.Clamp(pingSize, AnswerSize, MaxSize)];
        Random.Shared.NextBytes(datagram);
        EncodeHead(datagram, slotId: 0, secret: 0, type: 0);
        while (TrySend(socket, datagram) && !stopEvent.WaitOne(interval) && FinalStatus.SendCount < maxPingCount) { }
        // The way may be longer than the interval.
        for (var left = LastAnswerMs; left > 0 && FinalStatus.RecvCount < FinalStatus.SendCount && !stopEvent.WaitOne(10); left -= 10) { }
        CalcSummary();
        logger.Info("乒结束");
    }

    private bool TrySend(UdpClient socket, byte[] datagram)
    {
        try
        {
            EncodeEach(datagram, FinalStatus.SendCount++);
            socket.Send(datagram);
            lock (sync)
                Status.SendCount++;
            return true;
        }
        catch (SocketException e)
        {
            logger.Warn("[{0}:{1}] {2} UDP发送异常", e.ErrorCode, e.SocketErrorCode, e.Message);
        }
        catch (Exception e)
        {
            logger.Error("UDP发送异常 {0}", e.Message);
        }
        return false;
    }

    private async Task ReceiveAll(UdpClient socket)
    {
        while (!Stopping && (records is null || records.Count < maxPingCount))
            try
            {
                var answer = await socket.ReceiveAsync().ConfigureAwait(false);
                Note(answer.Buffer, SharedG.TS);
            }
            catch (ObjectDisposedException)
            {
                break;
            }
            catch (Exception e) when (!Stopping)
            {
                logger.Error("EndReceive异常 {0}", e.Message);
            }
            catch
            {
                break;
            }
        logger.Info("乒接收停止");
    }

    private void Note(byte[] answer, long arrived)
    {
        Decode(answer, out var seq, out var sent);
        var record = new Record(seq, sent.InterToMSI(), arrived.InterToMSI());
        lock (sync)
        {
            FinalStatus.NewRTT(record.RTT);
            Status.NewRTT(record.RTT);
            records?.Add(record);
        }
    }

    private void CalcSummary()
    {
        lock (sync)
        {
            if (records is not { Count: > 0 })
            {
                logger.Info(records is null ? "没有PING详细记录" : "没有任何PING成功记录");
                return;
            }
            Records = "序列,发送,接收,RTT\r\n" + string.Concat(
                records.OrderBy(static one => one.Seq).Select(static one => $"{one.Seq},{one.Send},{one.Ack},{one.RTT}\r\n"));
        }
    }

    // A datagram, numbers high byte first: the tag, a slot with its secret, which this client leaves at 0, the number of the
    // ping, when it was sent, and anything behind that.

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

    /// <summary>Times in milliseconds.</summary>
    public sealed class PingStatus
    {
        /// <summary>0 while there is none.</summary>
        public int RTTMin { get; private set; }
        public int RTTMax { get; private set; }
        public int SendCount { get; internal set; }
        public int RecvCount { get; private set; }
        public int LostCount => SendCount - RecvCount;

        /// <summary>The part that was lost, from 0 to 1.</summary>
        public double LostPer => SendCount == 0 ? 0 : (double)LostCount / SendCount;

        public void NewRTT(int rtt)
        {
            RTTMax = Math.Max(RTTMax, rtt);
            RTTMin = RTTMin == 0 ? rtt : Math.Min(RTTMin, rtt);
            RecvCount++;
        }

        public void Reset() => RTTMin = RTTMax = SendCount = RecvCount = 0;

        public override string ToString() => $"({RTTMin},{RTTMax}) Send{SendCount} Lost{LostCount}";
    }

    /// <summary>An answered ping, times in milliseconds.</summary>
    public readonly record struct Record(int Seq, int Send, int Ack)
    {
        public int RTT => Ack - Send;
    }
}

/// <summary>What a ping server got. Trash is what wasn't meant for it.</summary>
public sealed class UDPPingStatus
{
    public long Bytes { get; internal set; }
    public int Count { get; internal set; }
    public long TrashBytes { get; internal set; }
    public int TrashCount { get; internal set; }
    public string? Desc { get; set; }
    public DateTime LastActive { get; internal set; } = DateTime.UtcNow;

    public string BytesInfo => Bytes.ToGMKBB();
    public string TrashBytesInfo => TrashBytes.ToGMKBB();

    /// <summary>In Beijing's time.</summary>
    public string LastActiveS => LastActive.ToBJString("yyyy-MMdd HH:mm:ss.fff");
}

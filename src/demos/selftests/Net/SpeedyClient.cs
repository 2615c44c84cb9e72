using System.Runtime.Serialization;
using KXFrameWork.Basalt.Support.GameService;
using KXFrameWork.Net;

namespace KXFrameWork.RoomService.Test.Speedy;

/// <summary>Sends a room as much as the link takes, for some seconds, and lets it do the same.</summary>
public sealed class SpeedyClient
{
    private const int SmallestBlock = 100, LargestBlock = 65_535, ShortestLife = 20;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("SpeedyClient");

    /// <summary>Bytes.</summary>
    private long received;

    /// <param name="sessionId">Tells links from the same address apart.</param>
    /// <param name="restAction">Asks a server for a room.</param>
    public async Task StartAsync(
        string userName, uint userId, byte sessionId, SpeedyDirection dir, int seconds, Func<CreateRoomBasic, Task<CreateRoomResponse>> restAction)
    {
        var setup = new RandomUDRoomSetup { UserName = userName, Direction = dir, RunningSeconds = seconds };
        var answer = await restAction(new()
        {
            RoomLogicPK = RandomUDRoomSetup.RoomLogic,
            RoomName = "带宽测试房间-{0}-{1:yyyy_MM/dd-hh:mm:ss.fff}".f(userName, DateTime.Now),
            MaxUserCount = 1,
            RoomLogicSetupData = setup.ToJsonN(),
            CreatorNickName = userName,
            ExpireMS = Math.Max(ShortestLife, 2 * seconds) * 1000,
        }).ConfigureAwait(false);
        if (answer is not { Success: true, RoomInfo.RoomEndPoint: { } room })
            throw new InvalidOperationException(answer.ErrorMsg);

        var ended = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var link = KCPClientFactory.CreateSync(userId, this, OnReceived);
        (link.UserName, link.UsageDesc) = (userName, RandomUDRoomSetup.RoomLogic);
        link.Event += (_, status) =>
        {
            if (status == PlayerLinkStatus.Connected)
                Task.Run(() => Send(link, setup)).CatchAndLogError("▲▲▲ 发送线程异常退出。", logger);
        };
        link.Connect(
            room.KXNetServerEndPoint!, sessionId, RoomClientHandShakeData.GetBytes(room.RoomKey, null), null, (_, _) => ended.TrySetResult());
        await ended.Task.ConfigureAwait(false);
        link.SafeLogEndStatus(logger);
        Check.Equal(PlayerLinkStatus.Disconnected, link.Status);
        Check.Equal(dir.HasFlag(SpeedyDirection.DOWN), received > 1);
    }

    private void OnReceived(IPlayerLink link, byte[] data, int offset, int size)
    {
        received += size;
        if (size != 1 || data[offset] != RandomUDRoomSetup.BYE)
            return;
        logger.Info("收到BYE，Close>>");
        link.CloseGracefully();
    }

    private static async Task Send(IPlayerLinkClientSync link, RandomUDRoomSetup setup)
    {
        logger.Info("▼▼▼ 发送线程开始执行。");
        var random = new Random();
        var engine = (KCPLib)link.Secret!;
        var window = engine.SndQueueLowEventThreshold = engine.SndWinUpLimit * engine.MSS;
        using var watch = ExeTimerS.Get();
        while (setup.NeedUp && watch.Seconds < setup.RunningSeconds && link.Status == PlayerLinkStatus.Connected)
        {
            if (link.SendingSize > 2 * window)
            {
                await engine.SndQueueLowEventAsync.WaitAsync().ConfigureAwait(false);
                continue;
            }
            // What begins on an empty link leaves together.
            link.SuspendFlush = link.SendingSize == 0;
            while (link.SendingSize < 4 * window && link.Status == PlayerLinkStatus.Connected)
            {
                using var block = BufferFromPool.Rent(nameof(SpeedyClient), random.Next(SmallestBlock, LargestBlock + 1), sizeSet: true);
                random.NextBytes(block.Data.AsSpan(0, block.Size));
                link.Send(block.Data!, 0, block.Size, backGround: false, zip: false);
            }
            link.SuspendFlush = false;
        }
        logger.Info("BYE>>");
        link.Send([RandomUDRoomSetup.BYE], backGround: false);
        logger.Info("▲▲▲ 发送线程正常退出。");
    }
}

[Flags]
public enum SpeedyDirection
{
    UP = 1,
    DOWN = 2,
    BOTH = 3,
}

/// <summary>What a room that tests links is made with.</summary>
public abstract class SpeedyRoomSetup
{
    public string? UserName { get; set; }

    /// <summary>The client has something to send.</summary>
    [IgnoreDataMember] public abstract bool NeedUp { get; }
}

/// <summary>Both sides send what comes to their minds.</summary>
public sealed class RandomUDRoomSetup : SpeedyRoomSetup
{
    public const string RoomLogic = "RandomUDRoomLogic-0.0.1";

    /// <summary>The last word of either side.</summary>
    public const byte BYE = 255;

    public SpeedyDirection Direction { get; set; } = SpeedyDirection.BOTH;
    public int RunningSeconds { get; set; } = 10;

    [IgnoreDataMember] public override bool NeedUp => Direction.HasFlag(SpeedyDirection.UP);
}

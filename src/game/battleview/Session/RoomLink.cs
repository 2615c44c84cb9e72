using KXFrameWork.Net;
using KXFrameWork.RoomService;
using KXProtoBuf;
using RV58.Server.Shared;

namespace K7.Battle;

/// <summary>
/// A player's way into a room, and back into it when the link fails. Links work on threads of their own; what they bring waits for
/// <see cref="Update"/>, which the owner calls in each frame.
/// </summary>
/// <param name="received">Gets each message of the room.</param>
/// <param name="gaveUp">The room can't be reached, or not any more.</param>
internal sealed class RoomLink(IKXLogger logger, Action<RoomMsgBase> received, Action gaveUp)
{
    /// <summary>After a link that never stood.</summary>
    private const int MostTries = 3;

    private static readonly TimeSpan maxSilence = TimeSpan.FromMinutes(3), heartbeat = TimeSpan.FromSeconds(1);

    private readonly SwitchQueue<RoomMsgBase> messages = new();
    private readonly SwitchQueue<(IPlayerLink Link, PlayerLinkStatus Status)> changes = new();
    private readonly byte[] sending = new byte[81_920];
    private RoomInfo? room;
    private RoomPlayerInfo? player;
    private volatile IPlayerLinkClientSync? link;
    private DateTime nextHeartbeat;
    private bool hasStood, hasDumped;
    private int tries;

    /// <summary>How long a link may be silent; null leaves it to the settings of all links.</summary>
    public uint? PatienceSeconds { get; init; }

    public int Uid => player!.Uid;
    public bool IsConnected => link?.Status == PlayerLinkStatus.Connected;

    /// <summary>For good: a room is joined again by another client.</summary>
    public bool IsClosed { get; private set; }

    public void Init(RoomInfo? info, RoomPlayerInfo? pInfo)
    {
        Mini.Success("设置lazytime为180秒");
        KCPGlobalOptions.MaxTimeNoData = maxSilence;
        KCPGlobalOptions.MaxlazyIntervalSeconds = (uint)maxSilence.TotalSeconds;
        // A thread for them costs little, and on a busy machine they come milliseconds earlier.
        KCPGlobalOptions.UDPClientSyncUDPAsync = false;
        (room, player) = (info, pInfo);
    }

    public void Join()
    {
        if (room?.EndPoint is not { } place || player is null)
        {
            KXUtils.Log("房间未初始化，无法连接");
            return;
        }
        // Without the key: it lets anybody in.
        logger.Info("开始连接房间:{0}", place.Host_Port_Dev);
        var next = KCPClientFactory.CreateSync((uint)player.Uid, "", Receive);
        (next.UserName, next.UsageDesc) = (player.Uid.ToString(System.Globalization.CultureInfo.InvariantCulture), room.RoomLogicPk);
        next.Event += Change;
        if (PatienceSeconds is { } seconds)
            ((IHasLazyInterval)next).LazyIntervalSeconds = seconds;
        link = next;
        next.Connect(
            place.KXNetServerEndPoint!, (byte)DateTime.UtcNow.Ticks, RoomClientHandShakeData.GetBytes(place.RoomKey, DirectProtoBufTools.Serialize(player)), null, null);
    }

    /// <summary>What is sent while there is no link is lost.</summary>
    public void Send(RoomMsgBase message)
    {
        if (IsConnected)
            link?.Send(sending, 0, DirectProtoBufTools.Serialize(message, sending), backGround: false, zip: false);
    }

    public void Update()
    {
        changes.Switch();
        while (!changes.Empty())
        {
            var (from, status) = changes.Dequeue();
            if (from == link && !IsClosed)
                Follow(status);
        }
        // A message that threw left others behind.
        if (messages.Empty())
            messages.Switch();
        while (!messages.Empty() && !IsClosed)
            received(messages.Dequeue());
        if (IsConnected && DateTime.UtcNow > nextHeartbeat)
        {
            Send(new RoomHeartMsg());
            nextHeartbeat = DateTime.UtcNow + heartbeat;
        }
    }

    public void Close()
    {
        IsClosed = true;
        Drop();
    }

    private void Drop()
    {
        if (link is not { } old)
            return;
        link = null;
        old.Event -= Change;
        old.CloseGracefully();
    }

    private void Follow(PlayerLinkStatus status)
    {
        switch (status)
        {
            case PlayerLinkStatus.NULL or PlayerLinkStatus.InConnect or PlayerLinkStatus.ConnectRefused or PlayerLinkStatus.ConnectAbandoned
                or PlayerLinkStatus.Closing1 or PlayerLinkStatus.Closing2:
                return;
            case PlayerLinkStatus.Connected:
                (hasStood, tries) = (true, 0);
                logger.Info("连接成功，不做事情");
                return;
        }
        if (hasStood)
            KXUtils.Log("尝试重连");
        else
        {
            KXUtils.Log("当前JoinEvent房间状态{0}", status);
            if (tries == MostTries)
            {
                KXUtils.Log("重连失败");
                gaveUp();
                return;
            }
            KXUtils.Log("尝试重连{0}", ++tries);
        }
        hasStood = false;
        Drop();
        Join();
    }

    // On the link's own thread.

    private void Change(IPlayerLink from, PlayerLinkStatus status)
    {
        logger.Info("收到状态变化{0}", status);
        changes.Enqueue((from, status), false);
    }

    private void Receive(IPlayerLink from, byte[] data, int offset, int size)
    {
        if (from != link)
            return;
        try
        {
            messages.Enqueue(DirectProtoBufTools.Deserialize<RoomMsgBase>(data, offset, size)!, false);
        }
        catch
        {
            if (!hasDumped)
                File.WriteAllBytes(PlatformAware.InTemp("battlemessage.bin"), data.AsSpan(offset, size));
            hasDumped = true;
            throw;
        }
    }
}

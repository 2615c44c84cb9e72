/*
 * Joins a game room as one player over a KCP link, so that a test can send calls to it and wait
 * for the calls it sends. Hear unpacks incoming messages and queues the calls; Hears takes them
 * off that queue until one fits, so waits must follow the order in which the room speaks.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using KXFrameWork.Net;
using KXFrameWork.RoomService;
using KXFrameWork.Rpc.Impl;
using KXProtoBuf;

namespace GameHost.Tests;

/// <summary>A player in a room, who hears what it tells him.</summary>
internal sealed class RoomVisitor : IDisposable
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(40);

    private readonly ConcurrentQueue<(string Method, object?[] Args)> heard = [];
    private readonly IPlayerLinkClientSync link;

    /// <summary>
    /// Runs once, before the first visitor is made, so the assembly is registered before a call is
    /// parsed.
    /// </summary>
    static RoomVisitor() => DorrinContext.Default.AddAssemblies("RoomVisitor", typeof(K7.TeamInfo).Assembly);

    public RoomVisitor(RoomInfo room, int uid, uint? key = null)
    {
        link = KCPClientFactory.CreateSync((uint)uid, "", Hear);
        ((IHasLazyInterval)link).LazyIntervalSeconds = 10;
        link.Connect(
            room.EndPoint!.KXNetServerEndPoint!, 1,
            RoomClientHandShakeData.GetBytes(key ?? room.EndPoint.RoomKey, DirectProtoBufTools.Serialize(new RoomPlayerInfo { Uid = uid })), null, null);
    }

    public IEnumerable<PlayerLinkStatus> Statuses => link.StatusHistory;

    public void Say(byte[] call) => link.Send(DirectProtoBufTools.Serialize(new MethodMessage { Data = call }), backGround: false);

    /// <summary>The next call of this name. Others before it are forgotten.</summary>
    public async Task<T?> Hears<T>(string method, int argument = 0, Func<T, bool>? that = null)
    {
        // The link's status is checked before the queue is read, so a wait begun on a dead link
        // throws even if calls are still queued.
        for (var time = Stopwatch.StartNew(); time.Elapsed < patience && !link.Status.IsDead(); await Task.Delay(10))
            while (heard.TryDequeue(out var call))
                if (call.Method == method && call.Args[argument] is T value && that?.Invoke(value) != false)
                    return value;
        throw new TimeoutException($"Nobody said {method}; {string.Join(", ", Statuses)}");
    }

    public async Task Until(PlayerLinkStatus status)
    {
        // Unlike Hears, this goes on waiting on a dead link; only the status or the 40 seconds end
        // it.
        for (var time = Stopwatch.StartNew(); !Statuses.Contains(status); await Task.Delay(10))
            Assert.True(time.Elapsed < patience, string.Join(", ", Statuses));
    }

    public void Dispose() => link.CloseGracefully();

    private void Hear(IPlayerLink from, byte[] data, int offset, int size)
    {
        if (DirectProtoBufTools.Deserialize<RoomMsgBase>(data, offset, size) is not MethodMessage { Data: { } packed })
            return;
        using var call = ParsedCall.Take(null);
        Assert.True(RpcService.Parse(call, packed, [], [], needRunner: false), call.ErrorText);
        // Queued from the link's callback while the test may be reading, hence the concurrent
        // queue.
        heard.Enqueue((call.Method, call.Args.ToArray()));
    }
}

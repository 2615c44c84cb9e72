/*
 * Runs links against a RoomServer in the same process while one static fault switch of
 * KCPGlobalOptions is on, or while many threads send and close together. The switches are shared
 * by the whole process, so the collection turns parallel runs off and the tests set the options
 * back in finally blocks. Run is the common path: it opens a link, closes it gracefully once
 * Connected, and returns the statuses it went through with its count of trash. The constructor and
 * Dispose shorten and restore the closing wait around each test case, since xUnit makes a new
 * instance for each.
 */
using System.Text.Json;
using RoomPeer;

using static KXFrameWork.Net.KCPGlobalOptions;
using static KXFrameWork.Net.PlayerLinkStatus;

namespace KXFrameWork.Net.Tests;

/// <summary>A simulated fault is for whichever link comes first.</summary>
[CollectionDefinition(nameof(FaultTests), DisableParallelization = true)]
[Collection(nameof(FaultTests))]
public sealed class FaultTests : IDisposable
{
    /// <summary>
    /// The initializer runs before the constructor body, so this holds the value from before it was
    /// shortened.
    /// </summary>
    private readonly int wait = ExitWaitAfterClosing2;

    public FaultTests() => ExitWaitAfterClosing2 = 100;

    public void Dispose() => ExitWaitAfterClosing2 = wait;

    /// <summary>
    /// The first eleven faults are survived: the link still reaches Connected and closes in order.
    /// The last five strike the client before it connects and end it with a status that tells the
    /// cause.
    /// </summary>
    [Theory]
    [InlineData(nameof(SimuUdpSendExcetionClient), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUdpTrashPacketClient), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUdpSendExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUdpTrashPacketServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUDPThreadExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuDispatchThreadExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuProcessNewSessionExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuKCPUpDataFormatErrorServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuKCPUpDataTypeErrorServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuKCPLibInputExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuKCPLibUpdateExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUdpReceiveExceptionClient), InConnect, ReceiveFail)]
    [InlineData(nameof(SimuKCPLibInputExceptionClient), InConnect, InnerException)]
    [InlineData(nameof(SimuKCPLibUpdateExceptionClient), InConnect, InnerException)]
    [InlineData(nameof(SimuKCPUpDataFormatErrorClient), InConnect, DataError)]
    [InlineData(nameof(SimuKCPUpDataTypeErrorClient), InConnect, DataError)]
    public async Task A_fault_happens_once_and_ends_no_link_that_can_go_on(string fault, params PlayerLinkStatus[] statuses)
    {
        var option = typeof(KCPGlobalOptions).GetProperty(fault)!;
        // The server is built before the switch goes on, so its constructor runs without the
        // fault.
        using var server = new RoomServer(new Mirror());
        option.SetValue(null, true);
        try
        {
            var (history, trash) = await Run(server);
            Assert.Equal(statuses, history);
            Assert.Equal(fault == nameof(SimuUdpTrashPacketClient), trash > 0);
            // The trash switches stay on until somebody turns them off. The others must read false
            // by now, reset by the code that raised the fault.
            Assert.Equal(fault.Contains("Trash", StringComparison.Ordinal), option.GetValue(null));
        }
        finally
        {
            option.SetValue(null, false);
        }
        // The same server, now without a fault, must still bring a new link to its orderly end.
        Assert.Equal(Disconnected, (await Run(server)).History[^1]);
    }

    /// <summary>Whoever sends, gathers and closes at once: the link ends in order, and gives back what it took.</summary>
    /// <param name="callbacks">How datagrams come to a link with a thread of its own.</param>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public async Task Many_threads_may_close_a_link_while_others_send(bool threaded, bool callbacks)
    {
        (UDPClientSyncUDPAsync, var rented) = (callbacks, SmartBuffer.RentedNow);
        try
        {
            using var server = new RoomServer(new Mirror());
            await Task.WhenAll(Enumerable.Range(0, 12).Select(round => Task.Run(async () =>
            {
                var link = TestLink.New(threaded);
                var run = link.RunAsync(Address(server));
                // Some are closed while they greet the server.
                while (round % 4 > 0 && link.Status is NULL or InConnect)
                    await Task.Delay(1);
                // A thread closes at step thread * round: thread 2 in round 3 at step 6, thread 0
                // at its first step. The largest product, 7 * 11 = 77, lies below 300, so there
                // are steps left after each close.
                Parallel.For(0, 8, thread =>
                {
                    for (var i = 0; i < 300; i++)
                    {
                        link.SuspendFlush = i % 3 != 0;
                        if (link.Status == Connected)
                            link.Send(new byte[2000], 0, 2000, false, zip: i % 5 == 0);
                        if (i == thread * round && thread % 2 == 0)
                            link.CloseGracefully();
                        else if (i == thread * round && round % 2 == 0)
                            link.CloseForcefully("");
                    }
                });
                await run.WaitAsync(TimeSpan.FromSeconds(20));
                Assert.Contains(link.Status, new[] { StoppedBeforeStarted, Disconnected });
            })));
        }
        finally
        {
            UDPClientSyncUDPAsync = true;
        }
        // Buffers may come back a little after the links end, so this waits up to 500 * 10 ms
        // before the count is compared.
        for (var i = 0; i < 500 && SmartBuffer.RentedNow != rented; i++)
            await Task.Delay(10);
        Assert.Equal(rented, SmartBuffer.RentedNow);
    }

    private static string Address(RoomServer server) =>
        JsonSerializer.Serialize(new SimpleServerEndPoint("127.0.0.1", (ushort)server.EndPoint.Port));

    private static async Task<(PlayerLinkStatus[] History, int Trash)> Run(RoomServer server)
    {
        var link = TestLink.New();
        // Subscribed before RunAsync, or Connected could pass unseen and the link would stay open
        // until the 20 seconds are over.
        link.Event += (_, status) =>
        {
            if (status == Connected)
                link.CloseGracefully();
        };
        await link.RunAsync(Address(server)).WaitAsync(TimeSpan.FromSeconds(20));
        return ([.. link.StatusHistory], link.TrashBW.CountAll);
    }
}

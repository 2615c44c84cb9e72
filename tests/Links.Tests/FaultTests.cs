using System.Text.Json;
using RoomPeer;

using static KXFrameWork.Net.KCPGlobalOptions;
using static KXFrameWork.Net.PlayerLinkStatus;

namespace KXFrameWork.Net.Tests;

/// <summary>A simulated fault is for whichever link comes first.</summary>
[CollectionDefinition(nameof(FaultTests), DisableParallelization = true)]
[Collection(nameof(FaultTests))]
public sealed class FaultTests
{
    [Theory]
    [InlineData(nameof(SimuUdpSendExcetionClient), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUdpTrashPacketClient), InConnect, Connected, Closing1, Closing2, Disconnected)]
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
        using var server = new RoomServer(new Mirror());
        option.SetValue(null, true);
        try
        {
            var (history, trash) = await Run(server);
            Assert.Equal(statuses, history);
            var lasts = fault == nameof(SimuUdpTrashPacketClient);
            Assert.Equal(lasts, trash > 0);
            Assert.Equal(lasts, option.GetValue(null));
        }
        finally
        {
            option.SetValue(null, false);
        }
        Assert.Equal(Disconnected, (await Run(server)).History[^1]);
    }

    private static async Task<(PlayerLinkStatus[] History, int Trash)> Run(RoomServer server)
    {
        var link = TestLink.New();
        link.Event += (_, status) =>
        {
            if (status == Connected)
                link.CloseGracefully();
        };
        await link.RunAsync(JsonSerializer.Serialize(new SimpleServerEndPoint("127.0.0.1", (ushort)server.EndPoint.Port)), 1, [], null)
            .WaitAsync(TimeSpan.FromSeconds(20));
        return ([.. link.StatusHistory], link.TrashBW.CountAll);
    }
}

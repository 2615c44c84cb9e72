using K7.BattleSystem.ServerShared;
using KXFrameWork.Rpc;
using RV58.ClientAPI;

namespace GameDataTests;

/// <summary>What the room of a ranked match says arrives as it was meant.</summary>
public sealed class MatchCallTests
{
    [Fact]
    public void Calls_carry_the_records_of_the_match()
    {
        GameRows.Load();
        DorrinContext.Default.AddAssemblies("match", typeof(RoomInfo).Assembly, typeof(ClientTeamInfo).Assembly);
        var enter = MethodPacker.UnPack(null, SPvpMatchClientAPI.BytesPacker.EnterBattleRoom(new() { RoomId = 7 }, new() { TeamId = 1 }, new() { TeamId = 2 }));
        Assert.Equal("SPvpMatchRoomClientMB.EnterBattleRoom", enter.Method);
        Assert.Contains("\"RoomId\":7", enter.TypeArgPairs![1], StringComparison.Ordinal);
        Assert.Contains("\"TeamId\":1", enter.TypeArgPairs[3], StringComparison.Ordinal);
        Assert.Contains("\"TeamId\":2", enter.TypeArgPairs[5], StringComparison.Ordinal);

        using var leave = SPvpMatchClientAPI.StreamPacker.BeKickAndQuit();
        var left = MethodPacker.UnPack(null, leave.ToArray());
        Assert.Equal(("SPvpMatchRoomClientMB.BeKickAndQuit", 0), (left.Method, left.TypeArgPairs?.Length ?? 0));
    }
}

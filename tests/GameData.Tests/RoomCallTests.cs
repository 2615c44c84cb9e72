using K7.BattleSystem.ServerShared;
using KXFrameWork.Rpc;
using RV58.ClientAPI;

namespace GameDataTests;

/// <summary>A room says what it likes, and reaches only what is meant for it.</summary>
public sealed class RoomCallTests
{
    private readonly Guest guest = new();

    public RoomCallTests() => Stranger.Heard.Clear();

    [Theory]
    [InlineData("Guest.Hear", true)]
    [InlineData("Guest.Count", true)]
    [InlineData("Guest.Secret", false)]
    [InlineData("Stranger.Hear", false)]
    [InlineData("Stranger.HearAll", false)]
    [InlineData("this.Friend.Hear", false)]
    public void Only_the_guests_own_calls_run_and_none_ends_the_others(string method, bool runs)
    {
        var calls = new RoomCalls(typeof(Guest));
        Say(method);
        Assert.Equal(runs ? ["hello"] : [], guest.Heard);
        Assert.Empty(Stranger.Heard);

        void Say(string name) => calls.Run(new()
        {
            Data = name == "Guest.Count"
                ? MethodPacker.Expect<int>.Serialize(name, "hello", default, null, null)
                : MethodPacker.Void.Serialize(name, "hello", default, null, null),
        }, guest, KXLogManager.GetLogger("room"));
    }

    [KXService(noGlobal: true)]
    public sealed class Guest
    {
        public List<string> Heard { get; } = [];
        public Stranger Friend { get; } = new();

        [KXRPCLong]
        public void Hear(string text) => Heard.Add(text);

        /// <summary>Nobody waits for what it returns.</summary>
        [KXRPCLong]
        public int Count(string text)
        {
            Heard.Add(text);
            return Heard.Count;
        }

        public void Secret(string text) => Heard.Add(text);
    }

    [KXService]
    public sealed class Stranger
    {
        public static List<string> Heard { get; } = [];

        [KXRPCLong]
        public void Hear(string text) => Heard.Add(text);

        [KXRPCLong]
        public static void HearAll(string text) => Heard.Add(text);
    }
}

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

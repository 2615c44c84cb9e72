using System.Text;
using KXFrameWork.RoomService;
using KXProtoBuf;

namespace Runtime.Tests.Links;

public class RoomTests
{
    static RoomTests() => Solo<INJson, NJsonImpl>.Bind();

    [Fact]
    public void An_address_has_several_texts()
    {
        var room = RoomEndPoint.FromIPPortKey("10.1.2.3:7000:255:9");
        Assert.Equal("""{"InternetIP":"10.1.2.3","InternetPort":7000}""", room.KXNetServerEndPoint);
        Assert.Equal("10.1.2.3:7000:255", room.IP_Port_Key);
        Assert.Equal("10.1.2.3-7000-000000FF", room.Host_Port_Key_Dev);
        Assert.Equal("10.1.2.3", room.IP);

        Assert.All(["10.1.2.3:70000:1", "10.1.2.3:7000", "10.1.2.3:7000:x", null!],
            text => Assert.Throws<ArgumentException>(() => room.IP_Port_Key = text));
        Assert.Equal("10.1.2.3:7000:255", room.IP_Port_Key);
    }

    [Fact]
    public void A_client_says_the_key_first()
    {
        Assert.Equal([0, 0, 0, 1], RoomClientHandShakeData.GetBytes(1, null));
        Assert.Equal([0, 0, 1, 2, 0xAA], RoomClientHandShakeData.GetBytes(258, [0xAA]));
    }

    /// <summary>Servers know members by their numbers, which follow from the names.</summary>
    [Fact]
    public void Members_have_the_numbers_that_servers_know()
    {
        AssertNumbers(new RoomTask
        {
            Creator = "1", CreatorNickName = "2", ExpireMS = 3, MaxUserCount = 4, Name = "5", PK = "6",
            RoomBootSericeURL = "7", RoomEndPointForced = 8, RoomLogicPK = "9", RoomLogicSetupData = "10",
        });
        AssertNumbers(new RoomLogicRunningInfo
        {
            CostRange = "1", Coverage = "2", LastActive = "3", LastCost = "4", Life = "5", LifeSeconds = 6, LoopCount = 7,
            PlayerCount = 8, RoomLogicType = "10", StatusForManager = "12", URL = "13",
        });
        AssertNumbers(new RoomTaskBootResult("4", RoomTaskStatus.FAILED, null, "2", "3"));
        AssertNumbers(new RoomTaskResult("2", RoomTaskStatus.FAILED, "3"));
    }

    [Fact]
    public void A_factory_makes_the_room_that_a_task_orders()
    {
        var factory = new SingleTypeRoomLogicFactory<Room>("ring");
        var task = new RoomTask("task", "ring", "set up", 2, 0);
        Assert.Equal("task", factory.Create(task, out var shared).RoomTaskPK);
        Assert.Equal("set up", shared);

        Assert.Contains("[ring]", Assert.ThrowsAny<Exception>(() => factory.Register<Room>("ring")).Message);
        factory.RegisterForced<Room>("ring").Register("tower", static () => new Room());
        Assert.Equal(["ring", "tower"], factory.SupportedRoomLogicTypes.Order());
        Assert.Contains("#lake", Assert.ThrowsAny<Exception>(
            () => factory.Create(new RoomTask { RoomLogicPK = "lake" }, out _)).Message);
    }

    [Fact]
    public void Loops_are_timed_one_by_one()
    {
        var times = new RoomLogicDebugInfoHelper();
        times.EndLoop();
        Assert.Equal((0, 0), (times.LoopCount, times.TotalTicks));

        times.TriggerNewLoop();
        times.TriggerNewLoop();
        Thread.Sleep(2);
        times.EndLoop();
        times.EndLoop();
        Assert.Equal(1, times.LoopCount);
        Assert.True(times.LastActiveCostTicks >= 20_000);
        Assert.Equal(times.LastActiveCostTicks, times.TotalTicks);
        Assert.StartsWith("Loop耗时：AVG", times.LoopCostRange);
    }

    /// <summary>Each member holds its own number, as a number or as a text.</summary>
    private static void AssertNumbers<T>(T message)
    {
        var bytes = new MemoryStream();
        Serializer.Serialize(bytes, message);
        var data = bytes.ToArray();
        for (var at = 0; at < data.Length;)
        {
            var (number, isText) = (data[at] >> 3, (data[at] & 7) == 2);
            var size = isText ? data[at + 1] : 0;
            var value = isText ? int.Parse(Encoding.UTF8.GetString(data, at + 2, size)) : data[at + 1];
            Assert.Equal(number, value);
            at += 2 + size;
        }
    }

    private sealed class Room : IRoomLogic
    {
        public string RoomTaskPK { get; private set; } = "";
        public string StatusForManager => "";
        public DateTime LastActiveDTUtc => default;
        public long LastActiveCostTicks => 0;
        public int LoopCount => 0;
        public IRoomLogicDebugInfo DebugInfo { get; } = new RoomLogicDebugInfoHelper();
        public Task<string> MainTask => Task.FromResult("");
        public Task<string> RunAsync() => MainTask;
        public bool OnProcessQuickKnock(byte[] data, int offset, int size, object? validationState) => true;

        public void OnProcessKnock(
            object? validationState, byte[] data, int offset, int size, IHandShakeValidatorResultProcessor processor) =>
            processor.Ignore();

        public void Init(RoomTask rt, out string? clientSetupData)
        {
            RoomTaskPK = rt.PK!;
            clientSetupData = rt.RoomLogicSetupData;
        }
    }
}

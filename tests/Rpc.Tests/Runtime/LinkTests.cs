using System.Text;
using KXFrameWork.Net;
using KXFrameWork.RoomService;
using KXProtoBuf;

namespace Rpc.Tests.Runtime.Links;

public class PlayerLinkTests
{
    /// <summary>
    /// The numbers are cast to PlayerLinkStatus, so the test fixes the values of the states as well
    /// as the answers. State 12, for example, still counts as alive downwards, though it is neither
    /// closable nor dead.
    /// </summary>
    [Theory]
    [InlineData(0, false, false, false)]
    [InlineData(1, false, false, true)]
    [InlineData(3, true, true, false)]
    [InlineData(5, true, true, false)]
    [InlineData(9, false, false, true)]
    [InlineData(12, false, true, false)]
    [InlineData(14, false, false, true)]
    [InlineData(15, false, false, true)]
    public void A_status_tells_what_a_link_can_still_do(int number, bool closable, bool downAlive, bool dead)
    {
        var status = (PlayerLinkStatus)number;
        Assert.Equal((closable, downAlive, dead), (status.IsClosable(), status.IsDownAlive(), status.IsDead()));
        Assert.Equal(status == PlayerLinkStatus.Connected, status.IsUpAlive());
    }

    [Fact]
    public void Messages_are_sent_whole_and_long_ones_zipped()
    {
        var link = new Link();
        // The text is one character but three bytes in UTF-8, hence the size of 3 below.
        Assert.True(link.Send("剑", backGround: true));
        // Empty data and a null link both give false without reaching Link.Send, so neither leaves
        // an entry in Sent.
        Assert.False(link.Send([], backGround: true));
        Assert.False(((IPlayerLink?)null).Send([1], backGround: true));
        // Zipping starts above 1024 bytes: 1024 go out as they are, 1025 are zipped.
        link.SendForgroundAutoZip(new byte[1024]);
        link.SendForgroundAutoZip(new byte[1025]);

        Assert.Equal([(3, true, false), (1024, false, false), (1025, false, true)], link.Sent);
        Assert.Equal("10.0.0.5", link.RemoteIP("?"));
        // With nothing before the colon there is no address to give, so the caller's own text
        // comes back.
        link.RemoteEndPointDisplayOnly = ":7000";
        Assert.Equal("?", link.RemoteIP("?"));
    }

    /// <summary>
    /// Link sends nothing. The helpers all end in its five-argument Send, which notes the size and
    /// flags for the test to compare.
    /// </summary>
    private sealed class Link : IPlayerLink
    {
        public List<(int Size, bool BackGround, bool Zip)> Sent { get; } = [];
        public string RemoteEndPointDisplayOnly { get; set; } = "10.0.0.5:7000";

        public uint DisplayName => 1;
        public string VerboseStatus => "";
        public PlayerLinkStatus Status => PlayerLinkStatus.Connected;
        public IEnumerable<PlayerLinkStatus> StatusHistory => [];
        public bool SuspendFlush { set { } }
        public object? State => null;
        public object? Secret => null;
        public PlayerLinkDebugInfo DebugInfo { get; } = new();
        public int SendingSize => 0;
        public event RecvDataHandler? RecvData { add { } remove { } }
        public event Action<IPlayerLink, PlayerLinkStatus>? Event { add { } remove { } }
        public void CloseGracefully() { }
        public void CloseForcefully(string reason) { }

        public bool Send(byte[] data, int offset, int size, bool backGround, bool zip)
        {
            Sent.Add((size, backGround, zip));
            return true;
        }
    }
}

public class BandWidthUsageTests
{
    /// <summary>
    /// The meters read this field as their clock, in milliseconds, so a test moves time by setting
    /// it.
    /// </summary>
    private long ms = 10_000;

    [Fact]
    public void Seconds_are_told_apart()
    {
        // The records at 10,100 and 10,999 fall into second 10 and add up to 12 bytes, while
        // 11,000 opens second 11. At 12,500 the last full second is 11, with one record of 3
        // bytes.
        var meter = new BandWidthUsage(0, needThreadSafe: false, () => ms);
        Record(meter, 10_100, 5);
        Record(meter, 10_999, 7);
        Record(meter, 11_000, 3);
        ms = 12_500;
        Assert.Equal((1, 3), meter.LastSecondCountSize);
        Assert.Equal(0, meter.MaxSpeed);

        // MaxSpeed was still 0 at 12,500 and shows the 12 bytes of second 10 only after this
        // record.
        Record(meter, 13_000, 1);
        Assert.Equal(12, meter.MaxSpeed);
        ms = 14_000;
        Assert.Equal((1, 1), meter.LastSecondCountSize);
        // The last full second is now 14, in which nothing was recorded, so the result is zero and
        // not the older value of second 13.
        ms = 15_000;
        Assert.Equal((0, 0), meter.LastSecondCountSize);
        // The totals cover all seconds: 4 records with 5 + 7 + 3 + 1 = 16 bytes.
        Assert.Equal((4, 16u, 13_000), (meter.CountAll, meter.SizeAll, meter.LastTS));
    }

    [Fact]
    public void A_reader_takes_each_second_once()
    {
        var meter = new BandWidthUsage(4, needThreadSafe: true, () => ms);
        var records = new BWUsageRecord[8];
        Record(meter, 10_100, 5);
        Record(meter, 10_200, 7);
        Record(meter, 12_000, 4);
        Record(meter, 13_000, 1);

        // Second 13 is still running and is held back. Second 11 had no traffic but is handed out
        // with zeros, so the seconds have no gaps.
        var count = meter.RecordController!.ReadRecord(records);
        Assert.Equal([(10, 2, 12), (11, 0, 0), (12, 1, 4)],
            records[..count].Select(one => (one.TSSeconds, one.CountAll, one.SizeAll)));
        var sum = BWUsageRecordController.GetSummary(records, count);
        // Averages count only the seconds with traffic, here 10 and 12: 16 bytes / 2 = 8, and 3
        // records / 2 = 1 in whole numbers. Percent is the share of such seconds, 2 of 3.
        Assert.Equal((3, 16L, 8, 12, 1, 2), (sum.CountAll, sum.SizeAll, sum.AvgSpeed, sum.MaxSpeed, sum.AvgFreq, sum.MaxFreq));
        Assert.Equal(2f / 3, sum.Percent);

        // What was read counts again, for the next second that belongs there.
        Record(meter, 14_000, 9);
        // Second 14 is over now, so the reader gets 13 and 14. A further read at the same time
        // finds nothing new.
        ms = 15_000;
        count = meter.RecordController.ReadRecord(records);
        Assert.Equal([(13, 1, 1), (14, 1, 9)], records[..count].Select(one => (one.TSSeconds, one.CountAll, one.SizeAll)));
        Assert.Equal(0, meter.RecordController.ReadRecord(records));
    }

    /// <summary>
    /// The clock must be set first, because setting LastSize books the size under the second that
    /// the clock shows. Each assignment counts as a new record and adds to the totals.
    /// </summary>
    private void Record(BandWidthUsage meter, long at, int size)
    {
        ms = at;
        meter.LastSize = size;
    }
}

public class RoomTests
{
    /// <summary>
    /// Binds the JSON implementation once, before the first test of this class runs.
    /// </summary>
    static RoomTests() => Solo<INJson, NJsonImpl>.Bind();

    [Fact]
    public void An_address_has_several_texts()
    {
        // The fourth part of the text is accepted but doesn't come back in IP_Port_Key. The key
        // 255 is written in decimal there, and as eight hex digits, 000000FF, in
        // Host_Port_Key_Dev.
        var room = RoomEndPoint.FromIPPortKey("10.1.2.3:7000:255:9");
        Assert.Equal("""{"InternetIP":"10.1.2.3","InternetPort":7000}""", room.KXNetServerEndPoint);
        Assert.Equal("10.1.2.3:7000:255", room.IP_Port_Key);
        Assert.Equal("10.1.2.3-7000-000000FF", room.Host_Port_Key_Dev);
        Assert.Equal("10.1.2.3", room.IP);

        // The bad texts have a port above 65,535, no key, a key that is no number, and null. Each
        // one throws and leaves the earlier address in place.
        Assert.All(["10.1.2.3:70000:1", "10.1.2.3:7000", "10.1.2.3:7000:x", null!],
            text => Assert.Throws<ArgumentException>(() => room.IP_Port_Key = text));
        Assert.Equal("10.1.2.3:7000:255", room.IP_Port_Key);
    }

    [Fact]
    public void A_client_says_the_key_first()
    {
        // The key takes four bytes, highest first: 258 = 1 × 256 + 2 becomes 0, 0, 1, 2. The extra
        // data follows, and null adds nothing.
        Assert.Equal([0, 0, 0, 1], RoomClientHandShakeData.GetBytes(1, null));
        Assert.Equal([0, 0, 1, 2, 0xAA], RoomClientHandShakeData.GetBytes(258, [0xAA]));
    }

    /// <summary>Servers know members by their numbers, which follow from the names.</summary>
    [Fact]
    public void Members_have_the_numbers_that_servers_know()
    {
        // Each member is given its expected number as its value, so AssertNumbers can compare the
        // two without a table. A new member needs a value here too, or it may go unchecked.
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
        // The arguments don't follow the member numbers: the first one belongs to member 4.
        AssertNumbers(new RoomTaskBootResult("4", RoomTaskStatus.FAILED, null, "2", "3"));
        AssertNumbers(new RoomTaskResult("2", RoomTaskStatus.FAILED, "3"));
    }

    [Fact]
    public void A_factory_makes_the_room_that_a_task_orders()
    {
        var factory = new SingleTypeRoomLogicFactory<Room>("ring");
        // The factory picks the room type by "ring". Room.Init then hands back the key and the
        // setup text, which shows that the task reached the new room.
        var task = new RoomTask("task", "ring", "set up", 2, 0);
        Assert.Equal("task", factory.Create(task, out var shared).RoomTaskPK);
        Assert.Equal("set up", shared);

        // Register refuses a name that is taken, while RegisterForced accepts it. A task for an
        // unknown type throws with that name in the message.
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
        // Ending a loop that was never begun counts nothing.
        times.EndLoop();
        Assert.Equal((0, 0), (times.LoopCount, times.TotalTicks));

        // Two starts and two ends in a row still make one loop, and its cost is the whole total.
        // The sleep of 2 ms is 20,000 ticks of 100 ns.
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
        // Only members that were written are checked. One that is null leaves no bytes and is
        // passed over.
        for (var at = 0; at < data.Length;)
        {
            // A protobuf key holds the member number above its lowest three bits, and there a 2
            // marks data with a length. Member 10 with the text "10" is 0x52, 2, '1', '0': 0x52 >>
            // 3 is 10 and 0x52 & 7 is 2. Key, length and plain number are each read as one byte,
            // so this works only for members up to 15 and values up to 127.
            var (number, isText) = (data[at] >> 3, (data[at] & 7) == 2);
            var size = isText ? data[at + 1] : 0;
            var value = isText ? int.Parse(Encoding.UTF8.GetString(data, at + 2, size)) : data[at + 1];
            Assert.Equal(number, value);
            // A text takes key, length and its bytes, a number just key and value, for which size
            // is 0.
            at += 2 + size;
        }
    }

    /// <summary>
    /// The least a factory can create: Init takes the key from the task and returns its setup data,
    /// and the other members give fixed answers.
    /// </summary>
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

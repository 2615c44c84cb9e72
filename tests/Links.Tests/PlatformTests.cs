/*
 * Tests the clients of the platform's services: finding or creating a room, request verbs, uploads
 * after a link has ended, task files in a folder, and regions of IP addresses. Most tests put
 * answers into PlatformStub by path, run the client code against its loopback address and then
 * check which calls arrived and in what order. The remotely called room service is played by the
 * nested VesperGameService instead, and the task files need only the temporary folder. Work that
 * goes on in the background is awaited with a time limit or polled.
 */
using System.Text.Json;
using KXFrameWork.Basalt;
using KXFrameWork.Basalt.Support;
using KXFrameWork.Basalt.Support.GameService;
using KXFrameWork.Basalt.Support.IDService;
using KXFrameWork.RoomService;
using RoomPeer;

namespace Links.Tests;

public sealed class PlatformTests : IDisposable
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(60);

    private readonly PlatformStub platform = new();
    private readonly string folder = Directory.CreateTempSubdirectory("platform").FullName;

    public void Dispose()
    {
        platform.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Rooms are written as users/seats, one digit each: "2/2 1/2" is a full room0 and a room1 with
    /// a seat left. "0/0" has no users but no seat either, so a new room is made. With forceNew the
    /// list isn't even fetched, and null makes the login fail, after which no call may follow.
    /// </summary>
    [Theory]
    [InlineData("2/2 1/2", false, "/User/ForeighAuthByUserSecret /Room/GetAll", "room1")]
    [InlineData("0/0 2/2", false, "/User/ForeighAuthByUserSecret /Room/GetAll /Room/Create", "new")]
    [InlineData("", false, "/User/ForeighAuthByUserSecret /Room/GetAll /Room/Create", "new")]
    [InlineData("0/2", true, "/User/ForeighAuthByUserSecret /Room/Create", "new")]
    [InlineData(null, false, "/User/ForeighAuthByUserSecret", null)]
    public async Task A_game_starts_in_the_first_room_with_a_free_seat(string? rooms, bool forceNew, string calls, string? joined)
    {
        platform.Answers["/User/ForeighAuthByUserSecret"] = new ForeignAuthResponse { Success = rooms is not null, UserId = "12", BearerToken = "t" };
        platform.Answers["/Room/GetAll"] = new GetRoomListResponse
        {
            Rooms = [.. (rooms ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((seats, i) => new Room
            {
                RoomName = "room" + i, MaxUserCount = seats[2] - '0', Users = [.. Enumerable.Repeat("阿青", seats[0] - '0')],
            })],
        };
        platform.Answers["/Room/Create"] = new CreateRoomResponse { Success = true, RoomInfo = new() { RoomName = "new" }, ClientIP = "192.0.2.4" };
        string? started = null;
        await BasaltRoomFacade.StartGameQuick(
            "棋", platform.Url, platform.Url, "go", 2, 5000, () => new[] { 19 }, () => started = BasaltClientConfig.TheRoom!.RoomName, null,
            "阿青", "secret", forceNew, "new").ToTask().WaitAsync(patience);
        Assert.Equal(joined, started);
        Assert.Equal(calls, string.Join(' ', platform.Paths));
        // The login comes first and has no token yet; the calls after it must carry the one it
        // returned.
        Assert.All(platform.Calls.Skip(1), call => Assert.Equal("Bearer t", call.Authorization));
        // The setup travels as a JSON string within the JSON body: the array with 19 becomes the
        // text [19].
        Assert.DoesNotContain(platform.Calls, call => call.Path == "/Room/Create" && !call.Text.Contains("\"RoomLogicSetupData\":\"[19]\"", StringComparison.Ordinal));
    }

    /// <summary>
    /// One user of two leaves a seat in "room"; two fill it, so "new" is created. With -1
    /// Enumerable.Repeat throws inside GetRoomList, and the game must not start.
    /// </summary>
    [Theory]
    [InlineData(1, false, "room")]
    [InlineData(2, false, "new")]
    [InlineData(1, true, "new")]
    [InlineData(-1, false, null)]
    public async Task A_room_service_that_is_called_remotely_needs_no_account(int players, bool forceNew, string? joined)
    {
        // The service's methods are static, so their state is too, and each row has to set it
        // before the call.
        VesperGameService.Players = players;
        string? started = null;
        await VesperRoomFacade.StartGameQuick(
            "棋", "local:", "go", "new", 2, 5000, () => new[] { 19 }, forceNew, "阿青", () => started = BasaltClientConfig.TheRoom!.RoomName, null)
            .WaitAsync(patience);
        Assert.Equal(joined, started);
    }

    [Fact]
    public async Task Requests_reach_their_places_by_their_verbs()
    {
        // Without an entry the stub would answer 404. The heartbeat's path ends in a slash and
        // doesn't contain the PK.
        platform.Answers["/KeyValue/a"] = platform.Answers["/Room/HeartBeat/"] = "";
        // The verb follows from the request's type: KeyValue is posted, while GetKeyValue reads
        // the same path with GET.
        await PlatformClient.AskText(platform.Url, new KeyValue { Key = "a", Value = "1" }, "t").WaitAsync(patience);
        await PlatformClient.AskText(platform.Url, new GetKeyValue { Key = "a" }, "t").WaitAsync(patience);
        await PlatformClient.Delete(platform.Url, new KeyValue { Key = "a" }, "t").WaitAsync(patience);
        await PlatformClient.AskText(platform.Url, new RoomHeartBeat { PK = "room1" }, "t").WaitAsync(patience);
        Assert.Equal(
            ["POST /KeyValue/a", "GET /KeyValue/a", "DELETE /KeyValue/a", "POST /Room/HeartBeat/"],
            platform.Calls.Select(static call => $"{call.Verb} {call.Path}"));
    }

    [Fact]
    public async Task A_link_that_ended_sends_its_summary_and_its_logs()
    {
        platform.Answers["/KCP/UploadAsGuest"] = "";
        platform.Answers["/Upload"] = new UploadFilesResult { Success = true, NameFiles = [] };
        (KCPGlobalOptions.MinAppSendRecvLogMemSize, KCPGlobalOptions.MinSegLogMemSize) = (50, 10_000);
        // The log sizes are raised only while the link is made and are back at zero before it
        // runs, so the link must have taken them over by then.
        KCPClientAbstract link;
        using (var server = new RoomServer(new Mirror()))
        {
            // One that gives up before it has connected has no logs.
            link = TestLink.New(patience: 60);
            (link.KCPSumUploadHost, link.UsageDesc, link.UserName) = (platform.Host, "pvp-3", "阿青/1");
            (KCPGlobalOptions.MinAppSendRecvLogMemSize, KCPGlobalOptions.MinSegLogMemSize) = (0, 0);
            // Closing as soon as the link is connected lets RunAsync end by itself, with the
            // greeting's records in the logs.
            link.Event += (_, status) =>
            {
                if (status == PlayerLinkStatus.Connected)
                    link.CloseGracefully();
            };
            await link.RunAsync(JsonSerializer.Serialize(new SimpleServerEndPoint("127.0.0.1", (ushort)server.EndPoint.Port)), 1, [], null).WaitAsync(patience);
        }
        // The uploads may still be under way when RunAsync has ended, so this polls for both, 6000
        // times 10 ms or about a minute.
        for (var i = 0; i < 6000 && platform.Calls.Count < 2; i++)
            await Task.Delay(10);
        Assert.Equal(["/KCP/UploadAsGuest", "/Upload"], platform.Paths);
        var summary = platform.Calls.First().Text;
        Assert.Contains("\"Side\":\"C\"", summary, StringComparison.Ordinal);
        // An app record takes 15 bytes, so four records would be reported as 60.
        Assert.Contains($"\"AppSendRecvLogSize\":{link.Logs.App.Count * 15}", summary, StringComparison.Ordinal);
        // The closing quote matters: without it the search would also hit AppSendRecvLogSize,
        // which is expected above.
        Assert.DoesNotContain("\"AppSendRecvLog\"", summary, StringComparison.Ordinal);
        var segments = Path.Combine(folder, "seg.bin");
        Assert.NotNull(BasaltUtils.CreateUploadKCPSumary(DefaultLogger.One, "", link, segments));
        Assert.Equal(SegRecordUtils.Dump(link), File.ReadAllBytes(segments));
        var files = platform.Calls.Last().Text;
        // The quotes are removed first, since a multipart header may give the name with or without
        // them.
        Assert.Contains("name=plain0", files.Replace("\"", "", StringComparison.Ordinal), StringComparison.Ordinal);
        // Slashes in the uploaded name are escaped as %2F. The usage "pvp-3" shows up only as
        // "pvp", and the port varies from run to run.
        Assert.Matches(@"filename=""?pvp%2F127\.0\.0\.1-\d+%2F.*_127\.0\.0\.1_.*_0001_CApp\.bin", files);
    }

    /// <summary>
    /// Null leaves the path without an answer and so gives 404. The next two aren't complete JSON,
    /// "[]" has the wrong shape, and the last is a proper reply that refuses. The callback must get
    /// an exception in all five cases.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("[]")]
    [InlineData("""{"Success":false,"Msg":"满了"}""")]
    public async Task An_upload_that_fails_says_so(string? answer)
    {
        if (answer is not null)
            platform.Answers["/Upload"] = answer;
        var told = new TaskCompletionSource<Exception?>();
        KCPSumUploader.UploadFile(platform.Host, "a.txt", new byte[2049], (e, _) => told.TrySetResult(e));
        Assert.NotNull(await told.Task.WaitAsync(patience));
    }

    [Fact]
    public async Task A_task_file_is_for_one_reader()
    {
        // Both work on the same folder, but only the first is bound to it and watches it.
        var (one, other) = (new DirRoomRW(), new DirRoomRW());
        // Without this option the rest of the test could run inside the callback that reports the
        // file, and hold up the watcher.
        var seen = new TaskCompletionSource<string>(TaskCreationOptions.RunContinuationsAsynchronously);
        one.CreateAndBind(folder, file => seen.TrySetResult(file.FullPath));
        var run = one.RunAsync();
        var task = Path.Combine(folder, "1.bin");
        other.WrapWriteFile(task, new CreateRoom { RoomName = "棋" });
        Assert.Equal(task, await seen.Task.WaitAsync(patience));
        Assert.Equal("棋", one.WrapReadFile<CreateRoom>(useTmpFile: true, task)!.RoomName);
        // Select asks the readers in order: the first takes the file and deletes it, so the second
        // finds nothing to own.
        Assert.Equal([true, false], new[] { one, other }.Select(reader => reader.TakeOwnerThenDelete(task)));
        Assert.Empty(Directory.GetFiles(folder));
        // Gone is no trouble, spoilt is.
        Assert.Null(one.WrapReadFile<CreateRoom>(useTmpFile: true, task));
        Assert.False(run.IsCompleted);
        File.WriteAllText(Path.Combine(folder, "2.txt"), "{");
        Assert.Null(one.WrapReadFile<CreateRoom>(useTmpFile: false, Path.Combine(folder, "2.txt")));
        // ThrowsAsync wants exactly the type Exception, so a TimeoutException from WaitAsync
        // wouldn't pass for the failure of the run.
        await Assert.ThrowsAsync<Exception>(() => run.WaitAsync(patience));
        Assert.StartsWith("读文件出错 ", one.Status);
    }

    [Fact]
    public async Task Regions_stand_in_front_of_addresses_that_were_asked_for()
    {
        IPLocHelper.ServiceRoot = platform.Url + "/";
        platform.Answers["/GeoIP"] = new IPLocation { IP = "192.0.2.4", Location = "中国/广东" };
        IPLocHelper.RegisterIP("192.0.2.4:5000", false, false, false);
        // The region is fetched in the background, and until it arrives GetIPLoc returns the
        // address unchanged. The loop waits for about 20 seconds at most.
        for (var i = 0; i < 2000 && IPLocHelper.GetIPLoc("192.0.2.4:5000") == "192.0.2.4:5000"; i++)
            await Task.Delay(10);
        // Of "中国/广东" only the part after the slash is shown, and the port stays with the address.
        Assert.Equal("广东|192.0.2.4:5000", IPLocHelper.GetIPLoc("192.0.2.4:5000"));
        // The same address without its port counts as known, so no second request may reach the
        // stub. The next address was never registered and comes back as it is.
        IPLocHelper.RegisterIP("192.0.2.4", false, false, false);
        Assert.Equal("192.0.2.5", IPLocHelper.GetIPLoc("192.0.2.5"));
        Assert.Single(platform.Calls);
        Assert.Equal(("NA", "??"), (IPLocHelper.MyIP_Geo, IPLocHelper.IsCNS));
    }
    [KXService("Test")]
    public sealed class VesperGameService
    {
        /// <summary>In its only room, for two. Below zero the service is out of order.</summary>
        public static int Players { get; set; }

        [KXSMethodLong]
        public static GetRoomListResponse GetRoomList(string logic) => new()
        {
            Rooms = [new() { RoomName = "room", RoomLogicPK = logic, MaxUserCount = 2, Users = [.. Enumerable.Repeat("阿青", Players)] }],
        };

        /// <summary>
        /// Reports success only when the setup arrived as the text [19], so a setup lost or changed
        /// on the way counts as a failed creation.
        /// </summary>
        [KXSMethodLong]
        public static CreateRoomResponse CreateRoomAsync(CreateRoomBasic room) => new()
        {
            Success = room.RoomLogicSetupData == "[19]", RoomInfo = new() { RoomName = room.RoomName },
        };
    }
}

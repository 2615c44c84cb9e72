/*
 * Follows log lines from the target's Write through its batches to the client and the bytes and
 * request that go out. Write only queues; storing happens in the background, so tests wait with
 * Settle or Wait before they look. Service stands in for the remote side and decides through
 * Answer when a batch is stored or fails, which lets a test build up a backlog on purpose. Network
 * does the same one level lower for HTTP. LogWithKeyTests covers how values are read out of a
 * line.
 */
using System.Collections.Concurrent;
using System.Net;

namespace Base.Tests.Logging;

public sealed class CloudLogTests
{
    /// <summary>Remembers the texts of what it stored, a list for each batch; it answers when a test lets it.</summary>
    private sealed class Service : ICloudLogClient
    {
        /// <summary>
        /// Filled by the target in the background while a test reads it, hence the concurrent
        /// queue.
        /// </summary>
        public ConcurrentQueue<List<string>> Stored { get; } = [];
        public CloudLogRecord? Last { get; private set; }
        public bool Asked { get; private set; }
        public Func<Task> Answer { get; set; } = () => Task.CompletedTask;

        public async Task PutLogs(PutLogsRequest request)
        {
            // Set before the answer is awaited, so a test can tell that a batch is under way. If
            // Answer throws, nothing is stored.
            Asked = true;
            await Answer();
            Last = request.LogItems[^1];
            Stored.Enqueue([.. request.LogItems.Select(one => one.Fields.First(field => field.Key == "msg").Value)]);
        }
    }

    private static readonly DateTime noon = new(2021, 6, 21, 10, 0, 0, DateTimeKind.Utc);

    private static CloudLogLine Line(string text) => new(noon, "Rooms", "Info", text);
    /// <summary>
    /// Retries come without delay, so that failures cost a test no time.
    /// </summary>
    private static ALiCloudLogTargetV1Raw Target(Service service) => new(service) { RetryDelay = _ => TimeSpan.Zero, Patience = TimeSpan.FromSeconds(20) };
    /// <summary>
    /// A condition that never comes true fails the test after 20 seconds instead of hanging it.
    /// </summary>
    private static void Wait(Func<bool> done) => Assert.True(SpinWait.SpinUntil(done, TimeSpan.FromSeconds(20)));

    [Fact]
    public async Task A_record_tells_who_and_when_and_the_values_of_the_line()
    {
        var service = new Service();
        var target = Target(service);
        // The blank second line must not be stored; otherwise Last would be that one.
        target.Write([Line("☸→✄user✄li✄room✄7✄←☸进入"), Line(" ")]);
        await target.Settle();
        var (time, fields) = service.Last!;
        // The time goes out as seconds since 1970 in UTC, while logtime shows the same moment
        // eight hours ahead, 18:00 for 10:00.
        Assert.Equal(1624269600u, time);
        Assert.Equal(
            "deviceid exeage exeageint mem sendseq seq logtime logger loglevel os sysuser msg room user",
            string.Join(' ', fields.Select(one => one.Key)));
        var values = fields.ToDictionary(one => one.Key, one => one.Value);
        Assert.Equal(("2021/06/21 18:00:00.000", "进入", "7"), (values["logtime"], values["msg"], values["room"]));
    }

    [Fact]
    public async Task A_dead_service_blocks_nobody_and_keeps_the_order()
    {
        var answer = new TaskCompletionSource();
        var service = new Service { Answer = () => answer.Task };
        var target = Target(service);
        var count = 0;
        target.Write([Line((count++).ToString())]);
        // The first line has to be under way alone before the others come, so that it forms batch
        // 0 by itself.
        Wait(() => service.Asked);
        while (count < 10_000)
            target.Write([Line((count++).ToString())]);
        // All 9,999 further calls have returned though the service has answered nothing.
        Assert.Empty(service.Stored);

        // Has to come before the exception: the retry would otherwise get the same failed task
        // again.
        service.Answer = () => Task.CompletedTask;
        answer.SetException(new TimeoutException("dead"));
        target.Write([Line((count++).ToString())]);
        // The target adds lines of its own about failures, so only texts that are numbers are
        // counted.
        Wait(() => service.Stored.Sum(one => one.Count(text => int.TryParse(text, out _))) == count);
        await target.Settle();
        var texts = service.Stored.SelectMany(one => one).ToList();
        Assert.Equal(Enumerable.Range(0, count), texts.Where(one => int.TryParse(one, out _)).Select(int.Parse));
        Assert.Single(texts, one => one.Contains("System.TimeoutException: dead") && one.EndsWithG("..ම..Seq#0 第1次提交失败, 1 条记录。ඉ"));
        // The first line is one batch. The 9,999 behind it need three more at 4095 lines at most,
        // which makes four.
        Assert.Contains(texts, one => one.StartsWithG("需要连续提交 4 批记录: [3, 2, 1, 0]"));
        Assert.All(service.Stored, one => Assert.InRange(one.Count, 1, 4095));
    }

    [Fact]
    public async Task A_failed_batch_takes_more_lines_and_goes_again()
    {
        var service = new Service { Answer = () => throw new TimeoutException("dead") };
        var target = Target(service);
        target.Write([Line("a")]);
        await target.Settle();
        target.Write([Line("b")]);
        await target.Settle();
        service.Answer = () => Task.CompletedTask;
        target.Write([Line("c")]);
        await target.Settle();
        var batch = Assert.Single(service.Stored);
        // Each failure adds a report to the batch that waits, and new lines join behind it.
        // Reports are cut down to the digit after 第, the number of the attempt, so the order can
        // be compared.
        Assert.Equal(["a", "1", "b", "2", "c"], batch.Select(one => one.Contains("次提交失败") ? one.Split('第')[1][..1] : one));
    }

    [Fact]
    public async Task What_finds_no_room_is_counted()
    {
        var answer = new TaskCompletionSource();
        var service = new Service { Answer = () => answer.Task };
        var target = Target(service);
        var text = new string('x', 1 << 20);
        target.Write([Line("first")]);
        Wait(() => service.Asked);
        for (var i = 0; i < 20; i++)
            target.Write([Line(text)]);
        Assert.Equal(5, target.Status.Dropped);
        answer.SetResult();
        await target.Settle();
        Wait(() => service.Stored.Count == 17);
        Assert.Contains("积压过多，丢弃了 5 条记录", service.Stored.SelectMany(one => one));
    }

    [Fact]
    public void Batches_are_written_as_the_service_reads_them()
    {
        var request = new PutLogsRequest { Project = "p", LogStore = "s", Topic = "t", Source = "" };
        // 300 needs two bytes as a base-128 number and 青 three in UTF-8, so a length counted in
        // characters or fields would be wrong.
        request.LogItems.Add(new(300, [("k", "青")]));
        Assert.Equal("0A0D08AC0212080A016B1203E99D921A01742200", Convert.ToHexString(CloudLogWriter.Write(request)));
    }

    /// <summary>
    /// Keeps the request and answers with a fixed status and text, so nothing goes over the wire.
    /// </summary>
    private sealed class Network(HttpStatusCode status) : HttpMessageHandler
    {
        public HttpRequestMessage? Request { get; private set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            Request = request;
            return Task.FromResult(new HttpResponseMessage(status) { Content = new StringContent("why") });
        }
    }

    [Fact]
    public async Task The_client_signs_and_encrypts_and_tells_of_refusals()
    {
        var request = new PutLogsRequest { Project = "p", LogStore = "s", Topic = "", Source = "" };
        var network = new Network(HttpStatusCode.OK);
        await new CloudLogClient("log.example", "id", "secret", network).PutLogs(request);
        Assert.Equal("https://p.log.example/logstores/s/shards/lb", network.Request!.RequestUri!.ToString());
        var head = network.Request.Headers.ToString();
        // 27 characters and one "=" are 20 bytes in base64. The key itself only goes into the
        // signature and must not show up in a header.
        Assert.Matches(@"Authorization: LOG id:[A-Za-z0-9+/]{27}=", head);
        Assert.DoesNotContain("secret", head);

        var refused = await Assert.ThrowsAsync<HttpRequestException>(
            () => new CloudLogClient("log.example", "id", "secret", new Network(HttpStatusCode.Unauthorized)).PutLogs(request));
        // The message joins the status number and the body of the answer, so the reason the
        // service gave isn't lost.
        Assert.Equal("401 why", refused.Message);
    }
}

/// <summary>
/// Only the first intact block is read, and its keys come before msg. The text around it is joined,
/// with a msg value from the block in between: "a", "b" and "c" give "abc". Pairs without a value
/// are left out, and the last of two equal keys wins. A capital letter, a key of 16 letters or a
/// missing separator makes the whole block plain text.
/// </summary>
public sealed class LogWithKeyTests
{
    /// <summary>Texts with "/" for the separator, and the values that are read from them.</summary>
    [Theory]
    [InlineData(null, "")]
    [InlineData(" ", "")]
    [InlineData("plain", "msg=plain")]
    [InlineData("☸→/user/li/←☸进入", "user=li msg=进入")]
    [InlineData("a☸→/user/li/msg/b/room/7/←☸c", "user=li room=7 msg=abc")]
    [InlineData("☸→/user/li/←☸", "user=li")]
    [InlineData("☸→/user//←☸x", "msg=x")]
    [InlineData("☸→//v/←☸", "=v")]
    [InlineData("a☸→/←☸c", "msg=ac")]
    [InlineData("☸→/msg/a/msg/b/←☸", "msg=b")]
    [InlineData("☸→/a/1/←☸☸→/b/2/←☸", "a=1 msg=☸→/b/2/←☸")]
    // Damaged blocks stay in the text.
    [InlineData("☸→/user/li←☸x", "msg=☸→/user/li←☸x")]
    [InlineData("☸→/User/li/←☸", "msg=☸→/User/li/←☸")]
    [InlineData("☸→/abcdefghijklmnop/1/←☸", "msg=☸→/abcdefghijklmnop/1/←☸")]
    [InlineData("☸→/user/li", "msg=☸→/user/li")]
    [InlineData("←☸/user/li/☸→", "msg=←☸/user/li/☸→")]
    [InlineData("☸→←☸", "msg=☸→←☸")]
    public void Values_are_read_from_lines(string? line, string expected)
    {
        // The real separator is put in here and turned back below. A null line stays null and must
        // give no pairs.
        var pairs = LogWithKey.FromLegacy(line?.Replace('/', '\u2704'));
        Assert.Equal(expected, string.Join(' ', pairs.Select(one => $"{one.Key}={one.Value}")).Replace('\u2704', '/'));
    }
}

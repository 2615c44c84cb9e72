/*
 * Plays the program around the client: fixed identity values, settings that a test may change, and
 * lists that gather pushed objects and unhandled errors. Until makes the frames by raising
 * OnUpdate between looks at its condition, so whatever hangs on that event moves only while a test
 * waits there.
 */
using System.Diagnostics;
using System.Reflection;

namespace Links.Tests;

/// <summary>A program whose frames the test makes.</summary>
internal sealed class TestContext : IActionClientContext, IScutSocketOptionsDevOnly, IActionClientDefaultErrorHandler
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    public event Action? OnUpdate;
    public event Action? OnAppQuit;

    public List<object> Pushed { get; } = [];

    /// <summary>What nobody took care of.</summary>
    public List<(int ActionId, ErrorCode Code, string Text)> Unhandled { get; } = [];

    public string GameVersion => "1.0 beta";
    public int DefaultActionTimeoutMS { get; set; } = 20_000;
    /// <summary>
    /// Longer than the 20 seconds that Until waits, so heartbeats stay out of the way unless a test
    /// shortens this.
    /// </summary>
    public int HeartBeatIntervalMS { get; set; } = 60_000;
    public int HeartBeatTimeoutMS => 5000;
    public Assembly ActionAssembly => typeof(TestContext).Assembly;
    public string ActionTypeFormat => "Links.Tests.Action{0}";
    public string ApplicationPlatform => "test";
    public bool InternetReachable { get; set; } = true;
    public bool ShowLoading { get; set; }
    public bool IsSynced => false;
    public DateTime Now => default;
    public uint DevFlagToServer => 0;
    public bool LetServerKeepIdleConnection => false;
    public bool NoHeartBeat => false;
    public bool NoActionTimeOut => false;
    public string SocketOptionsDesc => "";

    public void Sync(DateTime now) { }
    public void OnObjectPushedFromServer(object obj) => Pushed.Add(obj);
    public void Quit() => OnAppQuit?.Invoke();

    public void OnActionError(IActionClient ActionClient, int socketSeqId, GameAction gameAction, ErrorCode errorCode, string errorInfo) =>
        Unhandled.Add((gameAction.ActionId, errorCode, errorInfo));

    /// <summary>
    /// This one object serves as all three helpers. The cast throws if the factory makes another
    /// kind of client for the url.
    /// </summary>
    public ActionClient Connect(string url) => (ActionClient)ActionClientFactory.Create(url, this, this, this);

    public void Until(Func<bool> happened)
    {
        // The condition comes first, so nothing is raised if it already holds. Otherwise each
        // round checks the time, makes a frame, sleeps a millisecond and looks again.
        for (var time = Stopwatch.StartNew(); !happened(); Thread.Sleep(1))
        {
            Assert.True(time.Elapsed < patience, "It didn't happen");
            OnUpdate?.Invoke();
        }
    }
}

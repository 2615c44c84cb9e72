/*
 * Gives the action client its surroundings: settings, a clock, update and quit events, and a place
 * for objects that the server pushes. The engine's OnUpdate and the application's Quitting are
 * passed on through two private events, to which clients subscribe by the explicit interface
 * members.
 */
using System.Reflection;
using K7Engine;
using KXFrameWork.Scut;
using KXFrameWork.SPojo;

namespace KXFrameWork.Component.DemoOnly;

/// <summary>The program around the client of <see cref="DemoNet"/>.</summary>
public sealed class DemoScutContext : EngineSingleton<DemoScutContext>, IActionClientContext
{
    private const int LeastHeartBeatMS = 10_000, MostHeartBeatMS = 30_000;

    private event Action? Updated;
    private event Action? Quitting;

    event Action? IActionClientContext.OnUpdate { add => Updated += value; remove => Updated -= value; }
    event Action? IActionClientContext.OnAppQuit { add => Quitting += value; remove => Quitting -= value; }

    /// <summary>Takes the changes that a server sends, instead of <see cref="SkyPojoDemo"/>.</summary>
    public static Action<SimpleUpdateInfo>? OnSkyPojoUpdated { get; set; }

    public string GameVersion => "GameVersion";
    public string ApplicationPlatform => PlatformAware.GetCurrentTargetPlatformStr();
    [NotAuthored] public int DefaultActionTimeoutMS { get; set; } = 15_000;
    /// <summary>
    /// Clamped on assignment: 5_000 is stored as 10_000, and 60_000 as 30_000.
    /// </summary>
    [NotAuthored] public int HeartBeatIntervalMS { get; set => field = Math.Clamp(value, LeastHeartBeatMS, MostHeartBeatMS); } = MostHeartBeatMS;
    public int HeartBeatTimeoutMS => 5_000;
    public Assembly ActionAssembly => typeof(IActionClient).Assembly;
    public string ActionTypeFormat => "KXFrameWork.Scut.RPC.Action{0}";

    /// <summary>Demos call servers of this machine, too.</summary>
    public bool InternetReachable => true;

    [NotAuthored] public bool ShowLoading { get; set; }
    public bool IsSynced { get; private set; }
    public DateTime Now => DateTime.Now;

    /// <summary>
    /// The given time is not used, and Now stays the clock of this machine.
    /// </summary>
    void IActionClientContext.Sync(DateTime now) => IsSynced = true;

    public void OnObjectPushedFromServer(object obj)
    {
        // The handler is looked up at each push, so OnSkyPojoUpdated may be set or cleared while
        // the demo runs.
        if (obj is SimpleUpdateInfo update)
            (OnSkyPojoUpdated ?? SkyPojoDemo.UpdateFromSvr)(update);
        else
            KXUtils.LogWarning("收到服务端发来的 PushObject [{0}]", obj);
    }

    /// <summary>
    /// The lambda reads Quitting when the application quits, so handlers added after loading are
    /// called too.
    /// </summary>
    protected override void OnLoad() => World.App.Quitting += () => Quitting?.Invoke();
    protected override void OnUpdate() => Updated?.Invoke();
}

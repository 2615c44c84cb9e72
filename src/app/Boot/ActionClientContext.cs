using System.Reflection;
using KXFrameWork.Scut;

namespace QinglanValley;

/// <summary>The game, as clients of the action protocol see it.</summary>
internal sealed class ActionClientContext : IActionClientContext
{
    private TimeSpan ahead;

    public ActionClientContext()
    {
        World.Current.App.Quitting += () => OnAppQuit?.Invoke();
        Tick().CatchAndLog();
    }

    public event Action? OnUpdate;
    public event Action? OnAppQuit;

    public string GameVersion => KXEngineEnv.EngineVersion;
    public string ApplicationPlatform => PlatformAware.DeviceSimpleInfo;
    public int DefaultActionTimeoutMS => 20_000;
    public int HeartBeatIntervalMS => 10_000;
    public int HeartBeatTimeoutMS => 5_000;
    public Assembly ActionAssembly => typeof(ActionClientContext).Assembly;
    public string ActionTypeFormat => "QinglanValley.Actions.Action{0}";

    /// <summary>Servers may be on this machine, which is always there.</summary>
    public bool InternetReachable => true;

    public bool ShowLoading
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                UITools.ShowConnect();
            else
                UITools.HideConnect();
        }
    }

    public bool IsSynced { get; private set; }
    public DateTime Now => DateTime.Now + ahead;

    public void Sync(DateTime now) => (ahead, IsSynced) = (now - DateTime.Now, true);

    public void OnObjectPushedFromServer(object obj) => Mini.Info("收到的APP对象：[{0}]", obj.GetType());

    private async Task Tick()
    {
        while (true)
        {
            await Frame.Next();
            try
            {
                OnUpdate?.Invoke();
            }
            catch (Exception e)
            {
                Mini.Error(e.ToString());
            }
        }
    }
}

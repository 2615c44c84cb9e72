using System.Collections;
using Booter;
using Corvane.ResourceManager;

namespace QinglanValley;

/// <summary>
/// Over the title, before anything else is loaded: asks the update server for the newest version, has its patches brought
/// here, and loads the game's tables and battles.
/// </summary>
[Engine.OwnContent]
public sealed class HotPatchingUI : Component, IBootScreen, IResourceSynerContext
{
    private static readonly IKXLogger SvrCall = KXLogManager.GetLogger("SvrCall"), Perf = KXLogManager.GetLogger("Perf"),
        Booter = KXLogManager.GetLogger("Booter"), HotPatchLog = KXLogManager.GetLogger("HotPatch");

    private readonly bool[] _PercentReported = new bool[6];
    private IResourceSyncer _ResourceSyncer = ResourceSyncerFactory.CreateNew();
    private int _ServerCallSeq = -1;
    private bool _VersionCheckCalled, _BeginGame, _ServerCallBroken, isSyncering;
    private float _NetTime, lastProgress;

    public HotFixContentPanel m_ContentPanel = null!;
    public Booter.MessageBox m_MessageBoxPanel = null!;
    public ProgressBar m_Slider = null!;
    public Label m_Text = null!;

    /// <summary>Whose versions players get.</summary>
    public string Branch = "test";

    public async void Load()
    {
        Booter.Info("HotpatchingUI.Load() {0}", SharedG.FromBoot);
        try
        {
            await CheckInternetAndLoadServerListAsync();
        }
        catch (Exception e)
        {
            EngineConsole.Error($"CheckInternetAndLoadServerListAsync异常: {e}");
            // What is here can be played.
            BeginGame();
        }
    }

    /// <summary>Asks until there is an answer, or the player would rather play.</summary>
    public async Task CheckInternetAndLoadServerListAsync()
    {
        var url = UpdateServer.Index(Branch);
        UpdateServer.MustBeSafe(url);
        var start = SharedG.TS;
        while (true)
        {
            SvrCall.Info("svrlistCall#{0} ►►► 开始", ++_ServerCallSeq);
            var asked = SharedG.TS;
            string? reason;
            try
            {
                var index = await WebDownload.Text(url, TimeSpan.FromSeconds(8));
                if (Helper.DeserializeXML<GameVersionInfo>(index) is { } version)
                {
                    await ShowEx("GetLinkListAsync", KXText.LoadText("HotPatchingUI_解析版本信息", "正在解析版本信息..."));
                    _NetTime = SharedG.SinceSF(start);
                    SvrCall.Info("svrlistCall#{0} 完成, 总耗时 [{1}]", _ServerCallSeq, SharedG.SinceStr(asked));
                    ServerConfigStr = "";
                    SvrCall.Info("svrlistCall#{0} ◄◄◄ 成功", _ServerCallSeq);
                    TrackGameStartAndFlush("XS_连接目录服成功");
                    VersionCheck(version);
                    return;
                }
                reason = "XML错误";
            }
            catch (HttpRequestException e)
            {
                SvrCall.Error("svrlistCall#{0} ◄◄◄ 失败：[{1}]", _ServerCallSeq, e.Message);
                _ServerCallBroken = true;
                reason = null;
            }
            catch (InvalidOperationException e)
            {
                EngineConsole.Error(e.Message);
                reason = "XML错误";
            }
            if (!await (reason is null ? Ask("", "NETWORK_ERROR_AUTHORITY", "无法连接网络，请检测是否分配了网络权限", "确认") : CleanAndWaitForUserRetry(reason)))
            {
                SvrCall.Warn("玩家选择不更新，使用本地最新的完整版本。");
                BeginGame();
                return;
            }
            await Frame.WaitUnscaled(0.5f);
        }
    }

    /// <summary>Hands the newest version over to the syncer.</summary>
    public void VersionCheck(IGameVersionInfo versionInfo)
    {
        if (_VersionCheckCalled)
        {
            Booter.Warn("VersionCheck重入，忽略。");
            return;
        }
        _VersionCheckCalled = true;
        StartRoutine(_ResourceSyncer.SmartModifyGameVersionInfo(this, versionInfo, () =>
        {
            isSyncering = true;
            HotPatch.ColdInit(versionInfo, _ResourceSyncer.GetPatchPlatform(), "开机加载界面");
            _ResourceSyncer.DoWork(this, versionInfo, BeginGame);
        }));
    }

    /// <summary>The files are as new as they will be.</summary>
    public async void BeginGame()
    {
        if (_BeginGame)
        {
            Booter.Warn("BeginGame重入，忽略。");
            return;
        }
        _BeginGame = true;
        isSyncering = false;
        await ShowEx("VersionCheck", KXText.LoadText("HotPatchingUI_全局界面", "正在初始化全局界面..."));
        TrackGameStartAndFlush("XS_游戏数据加载");
        await DoLoadResources();
    }

    /// <summary>Ends with the login, or when nothing can be played with these files, with the game.</summary>
    public async Task DoLoadResources()
    {
        try
        {
            await ShowEx("InitIcons", KXText.LoadText("HotPatchingUI_配置表", "正在加载配置表..."));
            await The<IGameContent>.One.Load();
            await ShowEx("ForceReSync", KXText.LoadText("HotPatchingUI_脚本系统", "正在初始化脚本系统..."));
        }
        catch (Exception e)
        {
            Booter.Fatal(e, "配置表加载失败，游戏无法进行。");
            InstalledPatches.Failed();
            for (var left = 5; left > 0; left--)
            {
                ShowProgress(KXText.LoadText("HotPatchingUI_ConfigTableLoadError", "配置表加载失败，{0}秒后自动退出游戏", left), 0);
                await Frame.WaitUnscaled(1);
            }
            KXUtilsEx.ExitApp();
            return;
        }
        // Only a start without hindrances tells how long one takes.
        if (!_ServerCallBroken && _ServerCallSeq < 1 && _ResourceSyncer.TotalDownloadedSize == 0)
            BootHistory.Instance.Finish("CacheHeadAvatas");
        var downloads = _ResourceSyncer.Elapsed / 1000f;
        var basic = (float)SharedG.TotalSeconds - _NetTime - downloads;
        Perf.Warn("开机加载耗时 {0} = (基本{1:n3} + 网络 {2:n3} + 下载{3:n3})", SharedG.FromBoot, basic, _NetTime, downloads);
        ShowProgress(KXText.LoadText("HotPatchingUI_LoadingDataOK", "游戏加载完成✓✓") + " [{0:n1}基/{1:n1}网]".f(basic, _NetTime), 1);
        await Frame.Next();
        GameEventManager.Instance.Send(IBootScreen.FinishHotPatching);
        Scenes.Close(Owner.Scene!);
    }

    private async Task<bool> CleanAndWaitForUserRetry(string reason)
    {
        SvrCall.Error("svrlistCall#{0} ◄◄◄ 失败：[{1}]", _ServerCallSeq, reason);
        TrackGameStartAndFlush("XS_显示开机重试对话框#0");
        SvrCall.Info("svrlistCall#{0} 显示开机重试对话框，原因  [{1}]", _ServerCallSeq, reason);
        if (!await Ask(KXText.LoadText("TEXT.NETWORK_ERROR", "网络错误"), "TEXT.NETWORK_CHECK_HINT", "请检查您的网络是否正常", KXText.LoadText("TEXT.RETRY_WORD", "重试")))
            return false;
        SvrCall.Info("svrlistCall#{0} {1}, 用户选择重试。", _ServerCallSeq, reason);
        return true;
    }

    /// <summary>False when the player would rather play.</summary>
    private Task<bool> Ask(string title, string key, string text, string retry) =>
        m_MessageBoxPanel.ShowConfirmPanelAsync(title, KXText.LoadText(key, text), retry, KXText.LoadText("ResourceSyncer_PlayOn", "直接进入游戏"));

    // What the syncer asks and tells.

    public int LocalPatchVersion { get; set; }
    public string? ServerConfigStr { get; set; }

    public void ShowHotFixPanel(
        string msg, string? hotcontent, string confirmText, string cancelText, string newBtnText, string oldBtnText,
        Action? confirmCallback, Action? cancelCallback) =>
        m_ContentPanel.ShowHotFixPanel(msg, hotcontent, confirmText, cancelText, confirmCallback, cancelCallback);

    /// <summary>A heading comes as a line of its own.</summary>
    public void ShowConfirmPanel(string msg, Action? confirmCallback, Action? cancelCallback, string confirmText, string cancelText)
    {
        var (title, text) = msg.Split("\r\n", 2) is [var first, var rest] ? (first, rest) : (null, msg);
        m_MessageBoxPanel.ShowConfirmPanel(title, text, confirmCallback, cancelCallback, confirmText, cancelText);
    }

    public void ShowMessageBox(string title, string msg, Color color, Action? callback, string buttonText) =>
        m_MessageBoxPanel.ShowMessageBox(title, msg, color, callback, buttonText);

    void IResourceSynerContext.StartRoutine(IEnumerator routine) => StartRoutine(routine);
    string IResourceSynerContext.LoadText(string key, string source, params object?[] args) => KXText.LoadText(key, source, args);

    void IResourceSynerContext.OnNoNewHotPatch(IResourceSyncer reporter) => TrackHotPatch("XS_不需要下载热更", reporter);
    void IResourceSynerContext.OnShowHotPatchQueryMsgBox(IResourceSyncer reporter) => TrackHotPatch("XS_显示是否下载热更对话框", reporter);
    void IResourceSynerContext.OnPlayerConfirmDownload(IResourceSyncer reporter) => TrackHotPatch("XS_用户同意下载热更", reporter);
    void IResourceSynerContext.OnPlayerDenyDownload(IResourceSyncer reporter) => TrackHotPatch("XS_用户拒绝下载热更，退出游戏", reporter);
    void IResourceSynerContext.OnStartDownLoadHotPatch(IResourceSyncer reporter) => TrackHotPatch("XS_开始下载热更", reporter);
    void IResourceSynerContext.OnShowNonWifi(IResourceSyncer reporter) => TrackHotPatch("XS_显示非WIFI对话框", reporter);
    void IResourceSynerContext.OnPlayerConfirmNonWifiDownload(IResourceSyncer reporter) => TrackHotPatch("XS_非WIFI用户选择同意", reporter);
    void IResourceSynerContext.OnPlayerDenyNonWifiDownload(IResourceSyncer reporter) => TrackHotPatch("XS_非WIFI下用户选择退出", reporter);
    void IResourceSynerContext.OnShowNetErrorDialog(IResourceSyncer reporter) => TrackHotPatch("XS_显示网络错误", reporter);
    void IResourceSynerContext.OnPlayerChooseExitNetError(IResourceSyncer reporter) => TrackHotPatch("XS_网络错误玩家选择退出", reporter);
    void IResourceSynerContext.OnPlayerChooseRetryNetError(IResourceSyncer reporter) => TrackHotPatch("XS_网络错误玩家选择重试", reporter);
    void IResourceSynerContext.OnPersistantPathError(IResourceSyncer reporter) => TrackHotPatch("XS_本地下载存储路径错误", reporter);
    void IResourceSynerContext.OnSelfTestError(IResourceSyncer reporter, string message) => TrackHotPatch(message, reporter);

    private void TrackHotPatch(string step, IResourceSyncer reporter)
    {
        if (reporter == _ResourceSyncer)
            TrackGameStartAndFlush(step);
    }

    public void ShowProgress(string msg, float progress)
    {
        lastProgress = progress;
        Booter.NoTouch().Debug("{0}", msg);
        m_Slider.Value = progress;
        m_Text.Text = msg;
    }

    /// <summary>A step of the start: the bar goes to where it was reached the last time, but never back.</summary>
    public async ValueTask ShowEx(string key, string msg)
    {
        ShowProgress(msg, Math.Max(lastProgress, BootHistory.Instance[key]));
        await Frame.Next();
    }

    protected override void OnUpdate()
    {
        KXUtilsEx.TriggerNewFrame();
        if (!isSyncering || _ResourceSyncer.TotalFileCount == 0 || !(_ResourceSyncer.IsDownloading || _ResourceSyncer.Completed))
            return;
        _ResourceSyncer.Update();
        ShowProgress(_ResourceSyncer.Message, _ResourceSyncer.Progress);
        TrackHotPatchProgress();
    }

    private static void TrackGameStartAndFlush(string step) => LoginLogic.TrackGameStartAndFlush(step, false);

    private void TrackHotPatchProgress()
    {
        var fifth = Math.Min(5, (int)(_ResourceSyncer.Progress / 0.2));
        if (_PercentReported[fifth])
            return;
        _PercentReported[fifth] = true;
        TrackGameStartAndFlush("XS_下载热更{0}".f(fifth * 2));
    }
}

/// <summary>Texts of the first screens, which come before any language pack.</summary>
public static class KXText
{
    /// <param name="key">Names the text.</param>
    /// <param name="text">What it says.</param>
    /// <param name="args">Fill it in, if there are any.</param>
    public static string LoadText(string key, string text, params object?[] args) => args.Length == 0 ? text : text.f(args);
}

/// <summary>A scene that leads straight to the boot screen.</summary>
[Engine.OwnContent]
public sealed class Entrance : Component
{
    protected override void OnStart()
    {
        EngineConsole.Info("切换到HotFix场景");
        // Not through the resource loader: an update may still replace what that would open.
        _ = World.Scenes.Load("Assets/Scenes/ABScenes/Hotfix" + Scene.Extension);
    }
}

/// <summary>Keeps assets in memory that nothing else refers to.</summary>
public sealed class AssetsReference : Asset
{
    public List<SceneObject> Prefabs = [];
    public List<AnimationController> Controllers = [];
    public List<AudioClip> AudioClips = [];
    public List<Sprite> Sprites = [];
    public List<Texture> Textures = [];
    public List<TextAsset> TextAssets = [];
    public List<Asset> Assets = [];
}

using Corvane.ResourceManager;
using KXFrameWork.Code;
using MLib.Files;

namespace Booter;

/// <summary>
/// The first screen of a game with an update server. It brings the files up to date that the game needs before its own code
/// runs, then starts it. Nothing of the framework is there yet.
/// </summary>
[OwnContent]
public sealed partial class HotPatchingUI : Component
{
    private const string Retry = "确认", PlayOn = "直接进入游戏";

    public HotFixContentPanel m_ContentPanel = null!;
    public MessageBox m_MessageBoxPanel = null!;
    public ProgressBar m_Slider = null!;
    public Label m_Text = null!;
    public Label m_SpeedText = null!;

    public string branch = "veloratest";
    public string _indexFile = CodeIndex.FileName;

    private readonly StagedFiles files = new(KXAppEngine.PersistentDataPath, "booter");

    private static readonly List<string> untold = [];
    private static Action<string>? gameStarted;

    /// <summary>Each step by its name, for statistics. Who listens hears of those before, too: most come before the game's own code.</summary>
    public static event Action<string>? GameStarted
    {
        add
        {
            gameStarted += value;
            untold.ForEach(step => value?.Invoke(step));
            untold.Clear();
        }
        remove => gameStarted -= value;
    }

    private string IndexUrl => $"{UpdateServer.Address}/rv58index/{branch}/{_indexFile}";

    protected override void OnStart() => Start().Forget();

    /// <summary>Ends when the game's own code has begun, or the player has left.</summary>
    public async Task CheckVersion()
    {
        EngineConsole.KeepStack(LineKind.Info, false);
        EngineConsole.KeepStack(LineKind.Warning, false);
        var isWanted = !KXCodeBooterUtils.HasRuntimeOptions("Skip_CheckVersion");
        if (!isWanted)
            EngineConsole.Warn("当前配置禁用版本检查，直接启动Plugin");
        while (isWanted && !UpdateServer.IsSkipped)
        {
            try
            {
                if (!await Update())
                    return;
                break;
            }
            catch (Exception e) when (!UpdateServer.IsSkipped)
            {
                EngineConsole.Error(e.Message);
                TrackGameStartAndFlush("download_exception", false);
                UpdateServer.IsSkipped = !await m_MessageBoxPanel.ShowConfirmPanelAsync("网络异常", "网络异常，是否重试？", Retry, PlayOn);
            }
            catch (OperationCanceledException)
            {
                // The player chose to play on while files were coming.
            }
        }
        await KXCodeBooterUtils.Start(null, ShowProgress);
    }

    /// <summary>The file isn't there, or another one than the index describes.</summary>
    public static bool NeedDownLoad(Patch patch) =>
        Path.Combine(KXAppEngine.PersistentDataPath, patch.Place()) is var file && (!File.Exists(file) || Helper.CalculateMD5(file) != patch.md5);

    private async Task Start()
    {
        try
        {
            await CheckVersion();
        }
        catch (Exception e)
        {
            EngineConsole.Error($"CheckVersion异常: {e}");
        }
    }

    /// <summary>False when the player leaves.</summary>
    private async Task<bool> Update()
    {
        ShowProgress("正在连接服务器", 0);
        TrackGameStartAndFlush("begin_connect_server", false);
        UpdateServer.MustBeSafe(IndexUrl);
        var index = await WebDownload.Text(IndexUrl, TimeSpan.FromSeconds(8));

        ShowProgress("数据校验中", 0);
        var patches = (Helper.DeserializeXML<GameVersionInfo>(index) ?? throw new InvalidDataException("Error parsing server files info")).patches;
        // One file twice is one file.
        var listed = (patches?.files ?? []).DistinctBy(static patch => patch.Place(), StringComparer.OrdinalIgnoreCase).ToList();
        var (needed, removed) = (listed.Where(NeedDownLoad).ToList(), CodeIndex.NotIn(listed));
        var missing = needed.Where(patch => !HasArrived(patch)).ToList();
        if (missing.Count > 0)
        {
            TrackGameStartAndFlush("show_hotfix_panel", false);
            var hint = "有热更需要下载,共{0}个文件，共{1:F2}M".f(missing.Count, missing.Sum(static patch => patch.size) / 1024);
            if (!await m_ContentPanel.ShowHotFixPanelAsync(hint, patches!.content, "下载", "退出"))
            {
                TrackGameStartAndFlush("click_hotfix_panel_quit", false);
                World.App.Quit();
                return false;
            }
            TrackGameStartAndFlush("begin_download_hotfix", false);
            ShowProgress("开始下载热更文件", 0);
            await DownLoadFiles(missing);
        }
        ShowProgress("热更文件下载完成", 0);
        if (needed.Count + removed.Count == 0)
        {
            Path.Combine(KXAppEngine.PersistentDataPath, CodeIndex.FileName).WriteAllText(index);
            return true;
        }
        files.Waiting(CodeIndex.FileName).WriteAllText(index);
        files.Commit([.. needed.Select(static patch => patch.Place()), CodeIndex.FileName], removed);
        return true;
    }

    private bool HasArrived(Patch patch) =>
        files.Waiting(patch.Place()) is var file && File.Exists(file) && patch.IsMd5(Helper.CalculateMD5(file));
}

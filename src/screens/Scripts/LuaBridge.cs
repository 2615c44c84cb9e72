using K7.ServerAPI;
using KXFrameWork.Rpc;
using QinglanValley;

namespace RV58.GameDemo;

/// <summary>
/// What scripts do to the game outside its maps. An operation with a callback returns at once, and calls it in every outcome: a script
/// that waits for it goes on even when something failed.
/// </summary>
public static partial class LuaBridge
{
    private const float MusicFadeSeconds = 0.5f, MostIdleSeconds = 5;

    private static LoadingPanelUI? _loadingPanelUI;
    private static AVGBackground? _cachedAvgBg;
    private static float idle;

    private static GameHostApi Api => GameHostApiCtrl.Current ?? throw new InvalidOperationException("Nobody is logged in");
    private static GameData Data => Api.Root ?? throw new InvalidOperationException("The player's data isn't there");

    // Stories.

    /// <summary>Hides the screen, and shows it again.</summary>
    public static void SetBlack(bool isBlack)
    {
        if (isBlack == _loadingPanelUI is { IsDestroyed: false })
        {
            EngineConsole.Error("SetBlack调用顺序错误");
        }
        else if (isBlack)
        {
            _loadingPanelUI = UIManager.Instance.ShowWindow<LoadingPanelUI>();
            if (_loadingPanelUI?.Owner.GetBelow<Label>() is { } text)
                text.Text = "";
        }
        else
        {
            _loadingPanelUI!.Close();
        }
    }

    /// <summary>One line of somebody, or of a narrator.</summary>
    public static void Talk(string? roleKey, string content, Action? callback) =>
        Run(() => CreateDialogUI().ShowDialog(roleKey, content, isLeft: true), callback, asksPlayer: true);

    public static void ShowInfo(string content, Action? callback) => Talk(null, content, callback);

    /// <param name="callback">Gets the place of the answer, from 0; -1 when there was none.</param>
    public static void Select(string? roleKey, string content, LuaTable options, Action<int>? callback)
    {
        var texts = ScriptEnvironment.ToStrList(options)!;
        Ask(() => CreateDialogUI().ShowSelect(roleKey, content, isLeft: true, texts), -1, callback, asksPlayer: true);
    }

    /// <param name="time">Seconds of the game.</param>
    public static void Wait(float time, Action? callback) => Run(async () => await Frame.Wait(time), callback);

    /// <summary>Shows a picture behind the story, or takes it away when it has no name.</summary>
    public static AVGBackground? AvgBg(string? bg, float black)
    {
        var held = _cachedAvgBg is { IsDestroyed: false } ? _cachedAvgBg : null;
        _cachedAvgBg = null;
        if (string.IsNullOrEmpty(bg) && held is not null)
        {
            held.Close();
            return null;
        }
        _cachedAvgBg = held ?? UIManager.Instance.ShowWindow<AVGBackground>();
        _cachedAvgBg?.Show(bg ?? "", black);
        return _cachedAvgBg;
    }

    public static void ShowTutorPage(string title, LuaTable table, Action? callback)
    {
        var pages = ScriptEnvironment.ToStrList(table)!;
        Run(() => Open<GameDemoTutorUI>().Show(title, pages), callback, asksPlayer: true);
    }

    public static void DisplayPopinfo(string info) => UITools.DisplayPopInfo(info);

    /// <param name="file">Below the audio folder; empty for silence.</param>
    public static void PlayMusic(string? file)
    {
        if (string.IsNullOrEmpty(file))
            AudioManager.Instance?.StopBGM(MusicFadeSeconds);
        else
            AudioManager.Instance?.PlayBGM(file, MusicFadeSeconds);
    }

    /// <inheritdoc cref="PlayMusic"/>
    public static void PlaySound(string file) => AudioManager.Instance?.PlayEffect(file);

    /// <summary>
    /// In each frame. What covers the screen goes with the last script that could take it away, and nobody waits long for a script that
    /// gives him nothing to read.
    /// </summary>
    internal static void LookAfterScreen(float seconds)
    {
        var isKept = LuaExecutor.IsAwaited || _loadingPanelUI is { IsDestroyed: false } || _cachedAvgBg is { IsDestroyed: false, IsActive: true };
        GiveScreenBack();
        // A picture that comes and goes gives him no more to do than one that stays.
        if (ScriptWaits.IsAsking || !isKept && !ScriptWaits.IsWaiting)
            idle = 0;
        else if (isKept)
            idle += seconds;
        if (idle < MostIdleSeconds)
            return;
        idle = 0;
        EngineConsole.Error("脚本让人等得太久");
        LuaExecutor.Stop();
    }

    /// <summary>Nobody is left who would show the screen again.</summary>
    internal static void GiveScreenBack()
    {
        if (ScriptWaits.IsWaiting)
            return;
        foreach (var window in (ReadOnlySpan<UIWindow?>)[_loadingPanelUI, _cachedAvgBg, UIManager.Instance.GetWindow<SimpleDialogUI>()])
        {
            if (window is { IsDestroyed: false })
                window.Close();
        }
    }

    private static SimpleDialogUI CreateDialogUI() => Open<SimpleDialogUI>();

    private static T Open<T>() where T : UIWindow =>
        UIManager.Instance.ShowWindow<T>() ?? throw new InvalidOperationException($"{typeof(T).Name} can't be opened");

    private static void Run(Func<Task> work, Action? callback, bool asksPlayer = false) => Ask(
        async () =>
        {
            await work();
            return true;
        },
        false,
        _ => callback?.Invoke(),
        asksPlayer);

    /// <param name="failed">What the script gets when the work fails.</param>
    private static void Ask<T>(Func<Task<T>> work, T failed, Action<T>? callback, bool asksPlayer = false)
    {
        var wait = ScriptWaits.Begin(asksPlayer);
        Go().Forget();

        async Task Go()
        {
            using var end = wait;
            var answer = failed;
            var player = GameHostApiCtrl.Current;
            try
            {
                answer = await work();
            }
            catch (RpcExceptionClient e) when (player != GameHostApiCtrl.Current)
            {
                EngineConsole.Info($"He has logged out: {e.Message}");
            }
            catch (Exception e)
            {
                EngineConsole.Exception(e);
            }
            callback?.Invoke(answer);
        }
    }
}

using KXFrameWork.Rpc;
using QinglanValley;

namespace RV58.GameDemo;

/// <summary>
/// What scripts do to the game outside its maps. An operation with a callback returns at once, and calls it in every outcome: a script
/// that waits for it goes on even when something failed.
/// </summary>
public static partial class LuaBridge
{
    private const float MusicFadeSeconds = 0.5f;

    private static LoadingPanelUI? _loadingPanelUI;
    private static AVGBackground? _cachedAvgBg;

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
        Run(() => CreateDialogUI().ShowDialog(roleKey, content, isLeft: true), callback);

    public static void ShowInfo(string content, Action? callback) => Talk(null, content, callback);

    /// <param name="callback">Gets the place of the answer, from 0; -1 when there was none.</param>
    public static void Select(string? roleKey, string content, LuaTable options, Action<int>? callback)
    {
        var texts = ScriptEnvironment.ToStrList(options)!;
        Ask(() => CreateDialogUI().ShowSelect(roleKey, content, isLeft: true, texts), -1, callback);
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
        Run(() => Open<GameDemoTutorUI>().Show(title, pages), callback);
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

    /// <summary>The script that would have shown the screen again has broken off.</summary>
    internal static void GiveScreenBack()
    {
        foreach (var window in (ReadOnlySpan<UIWindow?>)[_loadingPanelUI, _cachedAvgBg, UIManager.Instance.GetWindow<SimpleDialogUI>()])
        {
            if (window is { IsDestroyed: false })
                window.Close();
        }
    }

    private static SimpleDialogUI CreateDialogUI() => Open<SimpleDialogUI>();

    private static T Open<T>() where T : UIWindow =>
        UIManager.Instance.ShowWindow<T>() ?? throw new InvalidOperationException($"{typeof(T).Name} can't be opened");

    private static void Run(Func<Task> work, Action? callback) => Ask(
        async () =>
        {
            await work();
            return true;
        },
        false,
        _ => callback?.Invoke());

    /// <param name="failed">What the script gets when the work fails.</param>
    private static void Ask<T>(Func<Task<T>> work, T failed, Action<T>? callback)
    {
        Go().Forget();

        async Task Go()
        {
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

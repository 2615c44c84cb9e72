/*
 * Developer panel that enters a game map from the save on the game host and shows the player's
 * data as JSON. Load and Quit open the harness scene, and the static autoLoad carries the choice
 * across the scene change to the OnStart that runs there. OnNewgame and OnLoad hand QuitCallback
 * to K7SceneLoader, which invokes it when the map is quit.
 */
namespace Scripts.GameMap;

/// <summary>For developers: a map from outside the game, with what the player's data look like.</summary>
[OwnContent]
public sealed class GameMapBoostSimulator : Component
{
    private const string Account = "boost_simulator_account";
    private const string Harness = "GameMap.FakeBoost";

    private static bool autoLoad;

    public TextField m_Account = null!;
    public TextField m_Password = null!;
    public Label m_AccountStatesText = null!;
    public TextField m_RuntimeDataText = null!;
    public Image? m_ScreenShotImage;

    private static GameHostApi? Server => GameHostApiCtrl.Current;

    /// <summary>Opens the harness, which then loads the map by itself.</summary>
    public static void Load() => Open(Harness, loads: true);

    public static void Quit() => Open(Harness, loads: false);

    /// <summary>Where maps lead that were begun here.</summary>
    public static void QuitCallback() => Open(nameof(GameMapBoostSimulator), autoLoad);

    protected override void OnWake()
    {
        if (World.Preferences.Has(Account))
            m_Account.Text = World.Preferences.GetText(Account, "");
    }

    protected override void OnStart()
    {
        if (autoLoad)
        {
            OnLoad();
            // Cleared once used: QuitCallback passes the flag on unchanged, so coming back from
            // the map doesn't load it again.
            autoLoad = false;
        }
        else if (m_Account.Text.Length > 0 && m_Password.Text.Length > 0 && Server is null)
        {
            Login();
        }
        Refresh();
    }

    public void OnLogin()
    {
        Mini.Info("on login called");
        Login();
        // The account name is stored whatever Login came to, and OnWake fills it in next time; the
        // password isn't stored.
        World.Preferences.Set(Account, m_Account.Text);
        World.Preferences.Save();
    }

    public void OnNewgame() => UITask.RunAndLogError(async () =>
    {
        if (!IsLoggedIn())
            return;
        // Awaited first, so a failed deletion is logged and leaves the loader's callbacks as they
        // were.
        await Server!.DeleteGameMapSave();
        K7SceneLoader.LoadSceneOld(null, QuitCallback);
    });

    public void OnLoad()
    {
        if (!IsLoggedIn())
            return;
        if (Server!.Root?.CurrentGameMap is null)
            Mini.Error("当前角色没有地图存档，请新建游戏");
        else
            K7SceneLoader.LoadSceneOld(null, QuitCallback);
    }

    public void OnClear() => UITask.RunAndLogError(async () =>
    {
        if (!IsLoggedIn())
            return;
        await Server!.DeleteGameMapSave();
        EngineConsole.Info("cleared!");
        Refresh();
    });

    private static void Open(string scene, bool loads)
    {
        // Set before the load begins, because OnStart in the new scene reads it.
        autoLoad = loads;
        UITask.RunAndLogError(async () => await World.Current.Scenes.Load(scene));
    }

    /// <summary>
    /// Shows the error itself, so callers just return; their use of Server! relies on a true
    /// result.
    /// </summary>
    private static bool IsLoggedIn()
    {
        if (Server is not null)
            return true;
        Mini.Error("还没有登录!请先登录");
        return false;
    }

    /// <summary>The game's own login is the way in; this one only says so.</summary>
    private void Login()
    {
        m_AccountStatesText.Text = "登录失败";
        Refresh();
    }

    private void Refresh()
    {
        // Without a connection or a root, the text keeps what it showed before.
        if (GameHostApiCtrl.IsConnected() && Server?.Root is { } root)
            m_RuntimeDataText.Text = Solo<IKXDefaultJson>.One!.ToJson(root.Save());
    }
}

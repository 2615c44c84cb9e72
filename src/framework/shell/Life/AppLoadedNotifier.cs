/*
 * Watches the active scene and passes changes on to ApplicationEventHub, with an extra event for
 * the main menu. Register handles both a menu that is already showing when play starts and one
 * that appears later; both ways end in OnMainScene.
 */
namespace KXFrameWork.Common;

/// <summary>Tells when another scene appears, and when the game's main menu does.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class AppLoadedNotifier
{
    private static bool _OnMainSceneLoadedCalled;

    /// <summary>
    /// Without a menu name there is nothing to compare with, and Register relies on the service
    /// being bound.
    /// </summary>
    public static bool Enable_Register() => The<IKnowMainMenuScene>.May?.MainMenuSceneName is not null;

    public static void Register()
    {
        var menu = The<IKnowMainMenuScene>.One.MainMenuSceneName;
        var scenes = World.Current.Scenes;
        OnPlayInvoker.DoIfPlayAndRegister(() =>
        {
            // A menu that is already active brings no ActiveChanged, so it is checked here and
            // posted to the main thread.
            if (scenes.Active.Name == menu)
                KXFrameWork.Component.MainThreadDispatcherHolder.Post(OnMainScene);
        });
        scenes.ActiveChanged += scene =>
        {
            if (scene.Name == menu)
                OnMainScene();
            ApplicationEventHub.InvokeWhenSceneChanged(scene.Name);
        };
    }

    private static void OnMainScene()
    {
        var first = !_OnMainSceneLoadedCalled;
        _OnMainSceneLoadedCalled = true;
        if (first)
        {
            Mini.Warn("主界面初次显现 [{0}]", SharedG.FromBoot);
            if (KXRuntimeOptions.Has("Mem_LowFrameRate"))
            {
                Mini.Warn("设置为超低帧率");
                World.Current.Time.TargetFrameRate = 10;
            }
        }
        // The delay lets the scene-changed event go out first; the flag tells listeners whether
        // this is the menu's first showing.
        KXUtilsEx.CallWithDelay(() => ApplicationEventHub.InvokeWhenMainSceneLoaded(first), 0.1f, true);
    }
}

public sealed class KnowPlayerStatus : SingletonI<KnowPlayerStatus, IKnowPlayStatus>, IKnowPlayStatus
{
    public bool Playing => PlayStatusHelper.Playing;
}

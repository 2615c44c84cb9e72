using Corvane.ResourceManager;
using KXFrameWork.ConfigTable;
using KXProtoBuf;
using MLib.Files;
using QinglanValley;

namespace KXFrameWork.Code;

/// <summary>Where the game's code begins once its files are up to date.</summary>
public static class Program
{
    /// <summary>Returns at once; the frames do the rest. A start that fails says so and ends the game.</summary>
#pragma warning disable CS7022 // The process begins elsewhere; whoever loads this code calls it by its name.
    public static async void Main()
    {
        try
        {
            await Run();
            // Compiling for all messages would slow down the first frames of the window.
            await Frame.WaitUnscaled(1);
            DirectProtoBufTools.SafeWarmUpPBEx();
        }
        catch (Exception e)
        {
            DefaultLogger.One.Fatal(e, "未捕获异常");
            if (!ModsAtStart.Failed())
                InstalledPatches.Failed();
            PreBootConfig.BootErrorFilePath.SafeWriteAllText(e.ToString());
            await Leave(ConfigTable.ConfigTable.Status is LoadStatus.OK ? "游戏启动失败" : "配置表加载失败");
        }
    }
#pragma warning restore CS7022

    /// <summary>Ends when the first window can be used.</summary>
    public static async Task Run()
    {
        if (UpdateServer.IsWanted)
        {
            await NewestContent.OpenBootScreen(World.Current);
        }
        else
        {
            // Both are read while the rest goes on.
            var title = World.Current.Scenes.Load("Title");
            _ = World.Current.Assets.GetAsync<SceneObject>(UIManager.TemplateOf(nameof(LoginPanel)));
            await new NewestContent().Load();
            _ = title.Result;
        }
        await World.Current.Scenes.Load("Start", add: true);
        await Frame.Until(static () => UIManager.Instance.GetWindow<LoginPanel>() is not null);
        InstalledPatches.Passed();
        ModsAtStart.IsLoading = false;
        BootProgressHelper.Record("登录窗口", end: true, KXRuntimeOptions.Has("Dump_BootProgress") ? KXAppEngine.InTemp("BootProgress.txt") : null);
        CompileAhead.End();
        DefaultLogger.One.Success(new string('☆', 25));
    }

    private static async Task Leave(string reason)
    {
        for (var left = 5; left > 0; left--)
        {
            ScreenLabel.Instance.Show($"{reason}，{left}秒后自动退出游戏", Color.Red);
            await Frame.WaitUnscaled(1);
        }
        KXUtilsEx.ExitApp();
    }
}

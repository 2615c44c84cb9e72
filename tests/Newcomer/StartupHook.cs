using Engine;
using K7.BattleGUI;
using K7.ServerAPI;
using K7Engine.Runtime.Event;
using QinglanValley;

/// <summary>The runtime finds it by this name.</summary>
internal static class StartupHook
{
    public static void Initialize()
    {
        // The host is started by the game, and nobody plays there.
        Environment.SetEnvironmentVariable("DOTNET_STARTUP_HOOKS", null);
        new Thread(static () =>
        {
            SpinWait.SpinUntil(static () => World.CurrentOrNull is { MainThread: not null });
            World.Current.MainThread.Post(static () => Play().Forget());
        })
        { IsBackground = true }.Start();
    }

    /// <summary>Makes an account, wins the first fight of the main road and leaves. The last line tells how far he came.</summary>
    private static async Task Play()
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(3));
        try
        {
            await Frame.Until(static () => UIManager.Instance?.GetWindow<LoginPanel>()?.m_ServerButton.Label!.Text.Length > 0, patience.Token);
            var player = await QuickLogin.Enter("newcomer", "secret", "阿青");
            foreach (var welcome in (string[])["hint_main", "hint_lobby"])
                await GameHostApiCtrl.Current!.SetKeyValues(welcome, "1");
            GameEventManager.Instance.Send("LoginSuccess");
            await Frame.Until(static () => UIManager.Instance.GetWindow<MainPanel>() is not null, patience.Token);
            UIManager.Instance.ShowWindow<InfiniteTowerPanel>()!.m_BattleDetailWidget.m_StartBattleButton.Click();
            await Frame.Until(static () => BattleView.I?.IsBattling() == true, patience.Token);
            BattleController.I!.m_AutoBattleToggle.IsOn = true;
            BattleView.I!.SetTimeScale(4, true);
            // Its button does nothing before the result is seen.
            await Frame.Until(static () => BattleController.I.m_OverPanel.m_CloseButton.Clicked is not null, patience.Token);
            BattleController.I.m_OverPanel.m_CloseButton.Click();
            await Frame.Until(() => player.InfiniteFloorIndex > 1, patience.Token);
            Console.WriteLine($"{player.Name} stands before floor {player.InfiniteFloorIndex}");
        }
        catch (Exception e)
        {
            Console.WriteLine(e);
        }
        World.Current.App.Quit();
    }
}

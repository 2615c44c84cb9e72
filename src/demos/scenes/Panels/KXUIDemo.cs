using Ruvo2;

namespace KXUI.Demo;

/// <summary>Four panels, of which two stay, and a column of buttons in one of them.</summary>
public sealed class KXUIDemo : Component
{
    private readonly IUIManager uiManager = UIManagerFactory.CreateDefaultUIManager();

    public IEnumerable<IKXUIComponent> Panels => uiManager.GetAllPanels();

    protected override void OnStart()
    {
        uiManager.Init(Transform, null, new KXUIProvider());
        var panels = Enumerable.Range(1, 4).Select(i => uiManager.CreatePanel<DemoPanel1>("Demo/panel1", "PANEL " + i)!).ToList();
        var sidebar = uiManager.CreateWidget<DemoWidgetSidebar>("Demo/sidebar", panels[1], panels[1].Transform)!;
        sidebar.Init(WidgetType.Button);
        sidebar.AddSelections(
        [
            new("签到", static () => EngineConsole.Info("sdf")),
            new("抽签", static () => EngineConsole.Info("sdfsdf")),
            new("开始", static () => EngineConsole.Info("sdfsdfsdf")),
        ]);
        uiManager.DestroyPanel(panels[3]);
        DestroyLater(panels[2]).Forget();
    }

    private async Task DestroyLater(DemoPanel1 panel)
    {
        await Frame.Wait(3);
        if (!this.IsGone())
            uiManager.DestroyPanel(panel);
    }
}

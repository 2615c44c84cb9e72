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

public sealed class DemoPanel1 : Component, IKXUIComponent
{
    public Label panelText = null!;

    public Transform transform => Transform;
    public SceneObject sceneObject => Owner;
    [NotAuthored] public bool IsInited { get; set; }
    public bool IsMonopolized => true;

    public void OnCreate() { }

    public void OnSpawn(params object?[] parameters)
    {
        Owner.Active = true;
        panelText.Text = parameters is [string text, ..] ? text : "";
    }

    public void OnDespawn() => EngineConsole.Info("DemoPanel1 OnDespawn called.");
    public void Hide() => Owner.Active = false;
}

/// <summary>A column of buttons, or of toggles of which one is on, made from a list.</summary>
public sealed class DemoWidgetSidebar : Component, IKXUIComponent
{
    public const int MAX_ITEMS = 6;

    private readonly List<Control> widgetItems = [];
    private bool sidebarInited;
    private WidgetType itemType;

    /// <summary>The patterns of items.</summary>
    public Button ButtonItem = null!;
    public Toggle ToggleItem = null!;

    public Transform transform => Transform;
    public SceneObject sceneObject => Owner;
    [NotAuthored] public bool IsInited { get; set; }
    public bool IsMonopolized => false;

    /// <summary>Only the first call counts.</summary>
    public void Init(List<SideBarWidgetSelectItem>? selections, WidgetType type)
    {
        if (!Begin(type) || selections is null)
            return;
        if (selections.Count > MAX_ITEMS)
            throw new ArgumentException("sidebar数量超过了组件预设的最大数量：" + MAX_ITEMS);
        AddSelections(selections);
    }

    /// <inheritdoc cref="Init(List{SideBarWidgetSelectItem}?, WidgetType)"/>
    public void Init(IEnumerable<string> textList, WidgetType type)
    {
        if (Begin(type))
            AddSelections(textList.Select(static text => new SideBarWidgetSelectItem(text, null)));
    }

    /// <inheritdoc cref="Init(List{SideBarWidgetSelectItem}?, WidgetType)"/>
    public void Init(WidgetType type) => Begin(type);

    public void AddSelections(IEnumerable<SideBarWidgetSelectItem> selections)
    {
        foreach (var one in selections)
            AddItem(one);
    }

    public void AddItem(SideBarWidgetSelectItem item)
    {
        Control made = itemType == WidgetType.Toggle ? ToggleItem.Instantiate(Transform) : ButtonItem.Instantiate(Transform);
        if (made is Toggle toggle)
            (toggle.Group, toggle.IsOn) = (Owner.GetOrAdd<ToggleGroup>(), false);
        made.Owner.Active = true;
        widgetItems.Add(made);
        SetItemText(widgetItems.Count - 1, item.DisplayName);
        SetItemAction(widgetItems.Count - 1, item.OnSelectCallback);
    }

    public int GetItemCount() => widgetItems.Count;
    public void SetItemText(int index, string text) => Part<Label>(index, "Text")?.Text = text;

    public void SetItemAction(int index, Action? action)
    {
        if (widgetItems[index] is Toggle toggle)
            toggle.Changed = on =>
            {
                if (on)
                    action?.Invoke();
            };
        else if (widgetItems[index] is Button button)
            button.Clicked = action;
    }

    // Items that aren't there are left alone.

    public void SetItemActive(int index, bool active)
    {
        if (Has(index))
            widgetItems[index].Owner.Active = active;
    }

    public void SetItemDot(int index, bool showDot) => Show(index, "Dot", showDot, "此Widget为Toggle!");

    public void SetToggleNewSign(int index, int count)
    {
        if (Show(index, "NewSign", count != 0, "此Widget为Button!") && count != 0)
            Part<Label>(index, "NewSign/Text")?.Text = count.ToString(System.Globalization.CultureInfo.InvariantCulture);
    }

    public void OnCreate() { }
    public void OnSpawn(params object?[] parameters) { }
    public void OnDespawn() => EngineConsole.Info("DemoWidgetSidebar OnDespawn called.");

    private bool Begin(WidgetType type)
    {
        if (sidebarInited)
            return false;
        (sidebarInited, itemType) = (true, type);
        var grid = Owner.GetOrAdd<GridLayout>();
        (grid.Cell, grid.Spacing) = (new(65, 75), new(0, 15));
        return true;
    }

    private bool Has(int index) => index >= 0 && index < widgetItems.Count;
    private T? Part<T>(int index, string path) where T : class => widgetItems[index].Owner.Find(path)?.Get<T>();

    private bool Show(int index, string part, bool show, string problem)
    {
        if (!Has(index))
            return false;
        if (widgetItems[index].Owner.Find(part) is not { } found)
        {
            EngineConsole.Error(problem);
            return false;
        }
        found.Active = show;
        return true;
    }
}

public sealed record SideBarWidgetSelectItem(string DisplayName, Action? OnSelectCallback);

public enum WidgetType
{
    Button = 0,
    Toggle = 1,
}

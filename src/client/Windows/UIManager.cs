namespace QinglanValley;

/// <summary>Opens windows from their templates, keeps their order and closes them.</summary>
public sealed class UIManager : WorldSystem
{
    private const string Folder = "Assets/BuildSource/Prefabs/UI/";

    private readonly UIWindowStack[] stacks = [new(1000), new(2000), new(3000)];
    private readonly Dictionary<string, UIWindow> newest = [];
    private SceneObject? root;

    public static UIManager Instance => World.Current.System<UIManager>();

    public override Stage Stage => Stage.Update;

    /// <summary>Holds all windows, whatever scene is open.</summary>
    public SceneObject Root
    {
        get
        {
            if (root.IsGone())
            {
                root = Template("UIRoot").Instantiate();
                World.Scenes.Keep(root);
            }
            return root;
        }
    }

    /// <summary>Takes the windows that don't belong on top.</summary>
    public WindowStackIndex CurrentStack { get; set; }

    public override void Step() { }

    /// <summary>The open window of this class, brought to the top, or a new one. Null when it has no proper template, or closed itself at once.</summary>
    public T? ShowWindow<T>() where T : UIWindow
    {
        if (GetWindow<T>() is { AllowMultiInstance: false } open)
        {
            StackOf(open).Raise(open);
            return open;
        }
        if (Create<T>() is not { IsDestroyed: false } window)
            return null;
        StackOf(window).Raise(window);
        WindowMotion.Open(window);
        return window;
    }

    /// <summary>The window of this class that was opened last.</summary>
    public T? GetWindow<T>() where T : UIWindow => newest.GetValueOrDefault(typeof(T).Name) as T;

    public void CloseWindow<T>() where T : UIWindow
    {
        if (GetWindow<T>() is { } window)
            CloseWindow(window);
    }

    public void CloseWindow(UIWindow window)
    {
        if (window.IsDestroyed)
            return;
        Forget(window);
        WindowMotion.Close(window);
        foreach (var stack in stacks)
            stack.Remove(window);
    }

    public void CloseAllWindows()
    {
        foreach (var window in stacks.SelectMany(stack => stack.Clear()))
        {
            Forget(window);
            window.Owner.Destroy();
        }
    }

    public void HideAllWindows() => Array.ForEach(stacks, stack => stack.ShowAll(false));

    /// <summary>Also those that a full-screen window covers, until a window is opened or closed.</summary>
    public void ShowAllWindows() => Array.ForEach(stacks, stack => stack.ShowAll(true));

    private T? Create<T>() where T : UIWindow
    {
        if (World.Assets.Get<T>($"{Folder}{typeof(T).Name}.prefab") is not { } template)
        {
            EngineConsole.Error($"There is no window {Folder}{typeof(T).Name}.prefab with this class on its root");
            return null;
        }
        var window = template.Instantiate(Root.Transform);
        window.Canvas.OwnOrder = true;
        newest[typeof(T).Name] = window;
        window.Spawn();
        if (!window.IsDestroyed && window.GetModalType is ModalType.NormalHaveClose or ModalType.TransparentHaveClose)
            Darken(window);
        return window;
    }

    private void Darken(UIWindow window)
    {
        var behind = Template("ModalSprite").Instantiate(window.Transform);
        behind.Transform.SetFirst();
        behind.Get<Button>()!.Clicked = window.Close;
    }

    private void Forget(UIWindow window)
    {
        if (newest.GetValueOrDefault(window.GetType().Name) == window)
            newest.Remove(window.GetType().Name);
        window.Despawn();
    }

    private UIWindowStack StackOf(UIWindow window) =>
        stacks.FirstOrDefault(stack => stack.Has(window))
        ?? stacks[(int)(window.GetWindowType == UIWindowType.WindowTop ? WindowStackIndex.StackTop : CurrentStack)];

    private SceneObject Template(string name) => World.Assets.Get<SceneObject>($"{Folder}{name}.prefab")
        ?? throw new InvalidOperationException($"The template {Folder}{name}.prefab is missing");
}

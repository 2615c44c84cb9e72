using System.Reflection;

namespace QinglanValley;

/// <summary>Opens windows from their templates, keeps their order and closes them.</summary>
public sealed class UIManager : WorldSystem
{
    private readonly UIWindowStack[] m_listWindowStack = [.. Enumerable.Range(0, (int)WindowStackIndex.StackMax).Select(i => new UIWindowStack((WindowStackIndex)i))];
    private readonly Dictionary<uint, UIWindow> m_allWindow = [];

    /// <summary>The newest of each class.</summary>
    private readonly Dictionary<string, UIWindow> m_typeToInst = [];

    private SceneObject? root;
    private uint raises;
    private int clearings;
    private bool isClearing;

    private readonly Dictionary<string, Type> _typeCache = [];

    private bool wasTyping;

    public static UIManager Instance => World.Current.System<UIManager>();

    public override Stage Stage => Stage.Update;

    /// <summary>Holds all windows, whatever scene is open.</summary>
    public Transform Root
    {
        get
        {
            if (root.IsGone())
            {
                root = CreatePrefabInstance(TemplateOf("UIRoot"), null) ?? throw new InvalidOperationException($"The template {TemplateOf("UIRoot")} is missing");
                root.Name = "UIRoot";
                World.Scenes.Keep(root);
            }
            return root.Transform;
        }
    }

    /// <summary>Takes the windows that don't belong on top.</summary>
    public WindowStackIndex CurrentStack { get; private set; }

    public void SetWindowStackIndex(WindowStackIndex index) => CurrentStack = index;

    /// <summary>The open window of this class, brought to the top, or a new one. Null when it has no proper template, or closed itself at once.</summary>
    public T? ShowWindow<T>() where T : UIWindow =>
        Raise(GetWindow<T>() is { AllowMultiInstance: false } open ? open : CreateWindowByType<T>(typeof(T).Name));

    /// <summary>The open window of this class, even if there may be several, or a new one.</summary>
    public UIWindow? ShowWindowBase<T>() where T : UIWindow => Raise(GetWindow<T>() ?? CreateWindowByType<T>(typeof(T).Name));

    /// <summary>Makes a window that isn't shown yet.</summary>
    public T? CreateWindowByType<T>(string typeName) where T : UIWindow
    {
        // Otherwise one that opens another as it closes would stay behind, or go on for ever.
        if (isClearing)
            return null;
        var key = TemplateOf(typeName);
        if (CreatePrefabInstance(key, Root) is not { } it)
        {
            EngineConsole.Error($"CreateWindowByType failed, typeName:{typeName}, load prefab failed: {key}");
            return null;
        }
        it.Name = typeName;
        if (it.Components.OfType<T>().FirstOrDefault(window => GetWindowTypeName(window) == typeName) is { } window)
        {
            if (window.NeedCenterUI)
                window.Rect.SetMax();
            var before = clearings;
            if (window.Create(this, GetUIWindowStack(window.GetWindowType)) && before == clearings)
            {
                m_allWindow.Add(window.WindowId, window);
                m_typeToInst[typeName] = window;
                return window;
            }
            window.Despawn();
        }
        EngineConsole.Error($"window create failed, typeName:{typeName}");
        it.Destroy();
        return null;
    }

    public void CloseWindow<T>() where T : UIWindow => CloseWindow(typeof(T).Name);

    public void CloseWindow(string typeName)
    {
        if (GetUIWindowByType(typeName) is { } window)
            CloseWindow(window);
    }

    public void CloseWindow(UIWindow window)
    {
        if (window.IsDestroyed)
            return;
        window.Despawn();
        WindowMotion.Close(window);
        window.Stack.ArrangeAfterClosing();
    }

    /// <summary>Closes all windows, those that are just being made as well. What a window would open as it closes doesn't open.</summary>
    public void CloseAllWindows()
    {
        clearings++;
        isClearing = true;
        foreach (var stack in m_listWindowStack)
        {
            while (stack.WindowsList is [.., var top])
            {
                stack.Remove(top);
                top.Destroy();
            }
        }
        isClearing = false;
    }

    /// <summary>Until one of them is opened again, or <see cref="ShowAllWindows"/>. Their pictures leave the room to what is seen instead.</summary>
    public void HideAllWindows()
    {
        foreach (var stack in m_listWindowStack)
            stack.ShowAll(false);
        foreach (var picture in Pictures())
            picture.Rest();
    }

    /// <summary>They return soon, and nobody shall wait for their pictures.</summary>
    public void PrepareHiddenWindows()
    {
        foreach (var picture in Pictures())
            _ = picture.ReadAhead();
    }

    /// <summary>Shows even those that a full-screen window covers, until a window is opened or closed.</summary>
    public void ShowAllWindows() => Array.ForEach(m_listWindowStack, stack => stack.ShowAll(true));

    private IEnumerable<Texture> Pictures() =>
        from window in m_allWindow.Values
        from image in window.Owner.AllBelow<Image>(includeInactive: true)
        let picture = image.Sprite?.Texture
        where picture is not null
        select picture;

    internal uint NextRaise() => ++raises;

    internal void Forget(UIWindow window)
    {
        var typeName = GetWindowTypeName(window);
        if (GetUIWindowByType(typeName) == window)
            m_typeToInst.Remove(typeName);
        m_allWindow.Remove(window.WindowId);
        window.Stack.Remove(window);
    }

    private T? Raise<T>(T? window) where T : UIWindow
    {
        if (window is null || isClearing)
            return null;
        var isNew = window.Stack.FindIndex(window.WindowId) < 0;
        if (!isNew)
            window.RaisedAt = NextRaise();
        if (GetUIWindowStack(window.GetWindowType) is var stack && stack != window.Stack)
        {
            // It was left open before a battle, say: those that lie around it there stay hidden.
            var left = window.Stack;
            left.Remove(window);
            window.Stack = stack;
            left.ArrangeAfterClosing();
            // One of those that came to light there may have closed it.
            if (window.IsDestroyed)
                return null;
        }
        window.Stack.Raise(window);
        if (window.IsDestroyed)
            return null;
        if (isNew)
            WindowMotion.Open(window);
        return window;
    }

    // Finds windows.

    /// <summary>The classes that <see cref="ReloadType"/> found, by name.</summary>
    public IReadOnlyDictionary<string, Type> WindowTypes => _typeCache;

    /// <summary>Notes which windows a code module has; a newer module's take the place of those with the same names.</summary>
    public void ReloadType(Assembly assembly)
    {
        foreach (var type in assembly.SafeGetTypes())
        {
            if (type.BaseType == typeof(UIWindow))
                _typeCache[type.Name] = type;
        }
    }

    /// <summary>The window of this class that was opened last.</summary>
    public T? GetWindow<T>() where T : UIWindow => GetUIWindowByType(typeof(T).Name) as T;

    /// <inheritdoc cref="GetWindow"/>
    public UIWindow? GetUIWindowByType(string typeName) => m_typeToInst.GetValueOrDefault(typeName);

    /// <summary>The name of its class, which its template bears too.</summary>
    public static string GetWindowTypeName(UIWindow window) => window.GetType().Name;

    public UIWindow? FindWindow(uint id) => m_allWindow.GetValueOrDefault(id);
    public UIWindow? GetWindowById(uint id) => FindWindow(id);

    public IReadOnlyCollection<UIWindow> GetAllWindowList() => m_allWindow.Values;

    public UIWindowStack GetUIWindowStack(UIWindow window) => window.Stack;

    /// <summary>The stack that takes new windows of this type.</summary>
    public UIWindowStack GetUIWindowStack(UIWindowType type) => m_listWindowStack[(int)GetIndexByWindowType(type)];

    public WindowStackIndex GetIndexByWindowType(UIWindowType type) => type == UIWindowType.WindowTop ? WindowStackIndex.StackTop : CurrentStack;

    /// <summary>Tells code what the pointer does to a control, besides what the control does by itself.</summary>
    public static void AddCustomEventListener(Component control, PointerEventKind kind, Action<PointerEvent> callback) =>
        control.Owner.GetOrAdd<EventTrigger>().On(kind, callback);

    /// <summary>Where a finger, or the mouse while a button is down, touches the windows' canvas.</summary>
    public bool GetMouseDownUiPos(out Vector2 position)
    {
        position = Root.Owner.Get<Canvas>()!.FromPixels(World.Input.PointerPosition);
        return World.Input.Touches.Count > 0 || World.Input.IsDown(0);
    }

    // The way back by the Escape key.

    /// <summary>Windows that must do something each frame do it themselves.</summary>
    public override void Step()
    {
        // Whoever types leaves the field first.
        var isTyping = World.System<InputRouter>().Focus is not null;
        if (World.Input.WasPressed(Key.Escape) && !isTyping && !wasTyping)
            GoBack();
        wasTyping = isTyping;
    }

    /// <summary>Does what the cross, the arrow or the "no" of the topmost window does. What covers the others without one stays.</summary>
    public void GoBack()
    {
        var middle = World.System<InputRouter>().Find(new(World.Screen.Width / 2f, World.Screen.Height / 2f));
        foreach (var window in m_allWindow.Values.Where(window => window.IsActive).OrderByDescending(window => window.SortingOrder).ToArray())
        {
            if (window.WayBack is { } back)
            {
                if (back.Interactable)
                    back.Click();
                return;
            }
            if (window.ModalImage is not null)
            {
                window.Close();
                return;
            }
            if (middle?.GetAbove<UIWindow>() == window)
                return;
        }
    }

    // Where windows, and everything in the client framework, get what they are made of.

    /// <summary>The key of the template of a window, or of a widget that is called like its class.</summary>
    public static string TemplateOf(string typeName) => $"{GetUIResourcePath(typeName)}.prefab";

    /// <summary>The key of a window's template, without its extension.</summary>
    public static string GetUIResourcePath(string typeName) => ConStr.UIPath + typeName;

    /// <summary>A copy of a template, at its own place below <paramref name="parent"/>.</summary>
    public static SceneObject? CreatePrefabInstance(string key, Transform? parent) => World.Current.Assets.Get<SceneObject>(key)?.Instantiate(parent);

    /// <inheritdoc cref="CreatePrefabInstance"/>
    public static T? CreatePrefabInstance<T>(string key, Transform? parent) where T : Component => World.Current.Assets.Get<T>(key)?.Instantiate(parent);
}

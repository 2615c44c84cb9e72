using System.Reflection;

namespace QinglanValley;

/// <summary>Finds windows.</summary>
public sealed partial class UIManager
{
    private readonly Dictionary<string, Type> _typeCache = [];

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
}

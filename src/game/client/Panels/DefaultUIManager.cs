using Corvane.ResourceManager;
using K7.Middleware;

namespace KXUI;

/// <summary>A pile of panels, for small programs that need no windows of the game's own.</summary>
public interface IUIManager
{
    /// <param name="root">Holds the panels.</param>
    /// <param name="topRoot">Holds those that lie over all others.</param>
    /// <param name="provider">Without one, panels come from what is built into the program.</param>
    void Init(Transform root, Transform? topRoot = null, IUIProvider? provider = null);

    T? CreatePanel<T>(string path, params object?[] parameters) where T : Component, IKXUIComponent;
    T? CreatePanelToTop<T>(string path, params object?[] parameters) where T : Component, IKXUIComponent;

    /// <summary>Takes new panels as long as it is active.</summary>
    void SwitchParentTransform(Transform? parent);

    IEnumerable<IKXUIComponent> GetAllPanels();

    /// <summary>False for one that isn't open.</summary>
    bool DestroyPanel(IKXUIComponent panel);

    void Clear();

    /// <summary>Something in a panel, which goes with it.</summary>
    T? CreateWidget<T>(string path, IKXUIComponent parentPanel, Transform parentNode, params object?[] parameters) where T : Component, IKXUIComponent;

    /// <summary>Hides something else too while one panel wants to be alone.</summary>
    void AddHideSceneObjectWhenMonolizedPanelIsActive(Transform? transform);

    bool HasUIPanelMonolized();
}

/// <inheritdoc cref="IUIManager"/>
internal sealed class DefaultUIManager : IUIManager
{
    /// <summary>On wider screens panels are a little smaller.</summary>
    private const float WideScreen = 11 / 6f;

    /// <summary>The newest last.</summary>
    private readonly List<IKXUIComponent> panels = [];
    private readonly List<(IKXUIComponent Panel, IKXUIComponent Widget)> _panelWidgets = [];
    private readonly List<Transform> _hideTransforms = [];
    private IUIProvider _provider = null!;
    private Transform _uiRoot = null!;
    private Transform? _topUI, _switchUI;
    private bool _isCurrentMonolized;

    public void Init(Transform root, Transform? topRoot = null, IUIProvider? provider = null) =>
        (_uiRoot, _topUI, _provider) = (root, topRoot, provider ?? new ResourceTemplatePoolProvider());

    public T? CreatePanel<T>(string path, params object?[] parameters) where T : Component, IKXUIComponent => Create<T>(path, _switchUI, parameters);
    public T? CreatePanelToTop<T>(string path, params object?[] parameters) where T : Component, IKXUIComponent => Create<T>(path, _topUI, parameters);

    public void SwitchParentTransform(Transform? parent) => _switchUI = parent;

    public IEnumerable<IKXUIComponent> GetAllPanels() => panels;

    public bool HasUIPanelMonolized() => panels.Exists(panel => panel.IsMonopolized);

    public void AddHideSceneObjectWhenMonolizedPanelIsActive(Transform? transform)
    {
        if (transform is null || _hideTransforms.Contains(transform))
            return;
        _hideTransforms.Add(transform);
        transform.Owner.GetOrAdd<CanvasGroup>();
    }

    public T? CreateWidget<T>(string path, IKXUIComponent parentPanel, Transform parentNode, params object?[] parameters) where T : Component, IKXUIComponent
    {
        if (Spawn<T>(path, parentNode) is not { } widget)
            return null;
        Prepare(widget);
        widget.OnSpawn(parameters);
        if (panels.Contains(parentPanel))
            _panelWidgets.Add((parentPanel, widget));
        return widget;
    }

    public bool DestroyPanel(IKXUIComponent panel)
    {
        var wasCurrent = panels.Count > 0 && panels[^1] == panel;
        if (!panels.Remove(panel))
            return false;
        for (var i = _panelWidgets.Count - 1; i >= 0; i--)
        {
            if (_panelWidgets[i].Panel != panel)
                continue;
            Despawn(_panelWidgets[i].Widget);
            _panelWidgets.RemoveAt(i);
        }
        Despawn(panel);
        if (!wasCurrent)
            return true;
        if (panels.Count == 0)
        {
            _isCurrentMonolized = false;
            ShowOthers(true);
            return true;
        }
        Show(panels[^1].transform, true);
        Refresh(panels[^1]);
        return true;
    }

    public void Clear()
    {
        while (panels.Count > 0)
            DestroyPanel(panels[^1]);
    }

    private T? Create<T>(string path, Transform? root, object?[] parameters) where T : Component, IKXUIComponent
    {
        if (Spawn<T>(path, root is { Owner.ActiveInHierarchy: true } ? root : _uiRoot) is not { } panel)
            return null;
        var screen = World.Current.Screen;
        if (!panel.IsInited && (float)screen.Width / screen.Height > WideScreen)
            panel.Transform.LocalScale = new(0.9f, 0.9f, 1);
        Prepare(panel);
        panels.Add(panel);
        // It may have been hidden when it was last closed.
        Show(panel.Transform, true);
        Refresh(panel);
        panel.OnSpawn(parameters);
        return panel;
    }

    private T? Spawn<T>(string path, Transform parent) where T : Component
    {
        if (_provider.Spawn<T>(path) is not { } made)
            return null;
        made.Transform.SetParent(parent, keepWorld: false);
        made.Owner.Active = true;
        return made;
    }

    private void Despawn(IKXUIComponent gone)
    {
        gone.OnDespawn();
        _provider.Despawn((Component)gone);
    }

    private static void Prepare(IKXUIComponent made)
    {
        if (made.IsInited)
            return;
        made.OnCreate();
        made.IsInited = true;
    }

    /// <summary>Hides all others for a panel that wants to be alone; brings them back when the next one doesn't.</summary>
    private void Refresh(IKXUIComponent current)
    {
        if (!current.IsMonopolized && !_isCurrentMonolized)
            return;
        _isCurrentMonolized = current.IsMonopolized;
        foreach (var panel in panels)
        {
            if (panel != current)
                Show(panel.transform, !_isCurrentMonolized);
        }
        if (_isCurrentMonolized)
            Show(current.transform, true);
        ShowOthers(!_isCurrentMonolized);
    }

    private void ShowOthers(bool visible)
    {
        foreach (var other in _hideTransforms)
        {
            if (!other.Owner.IsGone())
                Show(other, visible);
        }
    }

    private static void Show(Transform it, bool visible)
    {
        var group = it.Owner.GetOrAdd<CanvasGroup>();
        (group.Alpha, group.Interactable, group.BlocksPointer) = (visible ? 1 : 0, visible, visible);
    }
}

public static class UIManagerFactory
{
    /// <summary>Makes a manager that needs <see cref="IUIManager.Init"/> before anything else.</summary>
    public static IUIManager CreateDefaultUIManager() => new DefaultUIManager();
}

/// <summary>Where panels come from, and go when they close.</summary>
public interface IUIProvider
{
    /// <summary>Null when there is none at this path.</summary>
    T? Spawn<T>(string path) where T : Component;

    void Despawn(Component panel);
}

/// <summary>Panels that are built into the program.</summary>
public sealed class ResourceTemplatePoolProvider : IUIProvider
{
    public T? Spawn<T>(string path) where T : Component =>
        World.Current.Assets.BuiltIn.Get<SceneObject>(path) is { } template ? ResourceLoader.Spawn(template, path)?.Get<T>() : null;

    public void Despawn(Component panel) => KXEngineTools.SafeDestroySceneObject(panel);
}

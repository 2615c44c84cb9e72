namespace QinglanValley;

/// <summary>
/// The widgets of a window or widget. They come and go with it. All of these give null where there is no such object or template.
/// </summary>
public abstract partial class UIWindowBase
{
    /// <summary>Takes a widget that stands in the template, usually one that a member is bound to.</summary>
    protected T RegisterWidget<T>(T widget) where T : UIWindowWidget => Adopt(widget, visible: true)!;

    /// <summary>Makes an object that stands in the template a widget.</summary>
    protected T? CreateWidget<T>(SceneObject? root, bool visible = true) where T : UIWindowWidget, new() =>
        root is null ? null : Adopt(root.GetOrAdd<T>(), visible);

    protected T? CreateWidget<T>(string path, bool visible = true) where T : UIWindowWidget, new()
    {
        if (Owner.Find(path) is { } root)
            return CreateWidget<T>(root, visible);
        EngineConsole.Error($"CreateWidget failed, path: {path}, widget type: {typeof(T).FullName}");
        return null;
    }

    protected T? CreateWidget<T>(Transform parent, string path, bool visible = true) where T : UIWindowWidget, new() =>
        CreateWidget<T>(parent.Owner.Find(path), visible);

    /// <summary>One for each child.</summary>
    protected List<T> CreateWidgets<T>(Transform parent) where T : UIWindowWidget, new() =>
        [.. parent.Children.ToArray().Select(child => CreateWidget<T>(child.Owner)).OfType<T>()];

    /// <inheritdoc cref="CreateWidgets{T}(Transform)"/>
    protected List<T> CreateWidgets<T>(string path) where T : UIWindowWidget, new() =>
        Owner.Find(path) is { } parent ? CreateWidgets<T>(parent.Transform) : [];

    /// <summary>A copy of something in this window, or of another template. It is shown even if the template isn't.</summary>
    protected internal T? CreateWidgetByTemplate<T>(SceneObject template, Transform? parent = null, bool visible = true) where T : UIWindowWidget, new()
    {
        var copy = template.Instantiate(parent ?? Transform);
        copy.Active = true;
        return CreateWidget<T>(copy, visible);
    }

    /// <summary>A copy of the template that has this key.</summary>
    protected internal T? CreateWidgetByResPath<T>(string key, Transform? parent = null, bool visible = true) where T : UIWindowWidget, new() =>
        CreateWidget<T>(UIManager.CreatePrefabInstance(key, parent ?? Transform), visible);

    /// <summary>A copy of the template that is called like its class, among those of the windows.</summary>
    protected T? CreateWidgetByType<T>(Transform? parent = null, bool visible = true) where T : UIWindowWidget, new() =>
        CreateWidgetByResPath<T>(UIManager.TemplateOf(typeof(T).Name), parent, visible);

    /// <inheritdoc cref="CreateWidgetByType{T}(Transform, bool)"/>
    protected T? CreateWidgetByType<T>(string path, bool visible = true) where T : UIWindowWidget, new() =>
        CreateWidgetByType<T>(Transform, path, visible);

    /// <inheritdoc cref="CreateWidgetByType{T}(Transform, bool)"/>
    protected T? CreateWidgetByType<T>(Transform parent, string path, bool visible = true) where T : UIWindowWidget, new() =>
        parent.Owner.Find(path) is { } place ? CreateWidgetByType<T>(place.Transform, visible) : null;

    /// <summary>Takes over a widget of another window or widget: it comes, goes and closes with this one. Its object stays where it is.</summary>
    public void RegisterChild(UIWindowWidget? child)
    {
        if (child is null || child.IsDestroyed || IsDestroyed)
            return;
        UIWindowBase taken = child;
        taken.Parent?.m_listChild.Remove(child);
        taken.Parent = this;
        m_listChild.Add(child);
    }

    public void DestroyAllChild()
    {
        foreach (var child in m_listChild.ToArray())
            child.Destroy();
        m_listChild.Clear();
    }

    private T? Adopt<T>(T widget, bool visible) where T : UIWindowWidget
    {
        if (widget.IsCreated)
        {
            EngineConsole.Error($"UIBase has created: {widget.Name}");
            return null;
        }
        ((UIWindowBase)widget).Parent = this;
        m_listChild.Add(widget);
        widget.RestChildCanvas();
        widget.Spawn();
        if (visible)
            widget.Show(true);
        else
            widget.Owner.Active = false;
        return widget;
    }
}

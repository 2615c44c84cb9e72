namespace QinglanValley;

/// <summary>
/// A window, or a widget in one: something that is made once, shown and hidden as often as needed, and closed. What it must do
/// each frame belongs into <c>OnUpdate</c>, which is only called while it is seen.
/// </summary>
public abstract class UIWindowBase : UIBase
{
    private readonly List<UIWindowWidget> m_listChild = [];
    private TaskCompletionSource? closed;
    private bool m_firstVisible;

    /// <summary>Which run fills a list now; an earlier one that is still under way gives up.</summary>
    private readonly Dictionary<object, object> filling = [];

    public virtual UIWindowBaseType BaseType => UIWindowBaseType.None;

    /// <summary>The window or widget that this is a part of.</summary>
    public UIWindowBase? Parent { get; private set; }

    public bool Visible { get; private set; }

    /// <summary>Ends when this is closed, however that happens: for whoever waits for something that only this can bring.</summary>
    public Task Closed => IsDestroyed ? Task.CompletedTask : (closed ??= new()).Task;

    /// <summary>The window's place among all windows. What lies on canvases of their own in it moves along.</summary>
    public int SortingOrder
    {
        get => Get<Canvas>()?.Order ?? 0;
        set
        {
            if (Get<Canvas>() is not { } own || own.Order == value)
                return;
            var by = value - own.Order;
            foreach (var canvas in Owner.AllBelow<Canvas>(includeInactive: true))
                canvas.Order += by;
            TellOrder();
        }
    }

    /// <summary>Shows or hides it with all that is in it; only a real change is told.</summary>
    public void Show(bool visible)
    {
        if (IsDestroyed || Visible == visible)
            return;
        Visible = visible;
        if (visible)
            Owner.Active = true;
        Tell(visible);
        if (visible)
            return;
        if (this.IsGone())
            EngineConsole.Error($"ui bug, hiden destory gameobject: {GetType().Name}");
        else
            Owner.Active = false;
    }

    /// <summary>Closes it with all that is in it, at once.</summary>
    public void Destroy()
    {
        Despawn();
        if (!this.IsGone())
            Owner.Destroy();
    }

    /// <summary>Before all else, for parts that the template doesn't bind.</summary>
    protected virtual void ScriptGenerator() { }

    /// <inheritdoc cref="ScriptGenerator"/>
    protected virtual void BindMemberProperty() { }

    /// <summary>The place for <see cref="UIBase.AddUIEvent(int, Action)"/>.</summary>
    protected virtual void RegisterEvent() { }

    /// <summary>Once, before it is first shown: for buttons, widgets and texts.</summary>
    protected virtual void OnSpawn() { }

    /// <summary>Once, when it closes, after its widgets.</summary>
    protected virtual void OnDespawn() { }

    protected virtual void OnFirstVisible() { }

    protected virtual void OnVisible() { }
    protected virtual void OnHidden() { }

    /// <summary>Called when the window moved before or behind others.</summary>
    protected virtual void OnSortingOrderChg() { }

    /// <summary>Whatever destroyed it: it is closed in order.</summary>
    protected sealed override void OnDestroyed() => Despawn();

    internal void Spawn()
    {
        IsCreated = true;
        ScriptGenerator();
        BindMemberProperty();
        RegisterEvent();
        OnSpawn();
    }

    internal void Despawn()
    {
        if (IsDestroyed)
            return;
        IsCreated = false;
        // First of all: whoever asks for such a window from now on gets a new one.
        Leave();
        DestroyAllChild();
        try
        {
            OnDespawn();
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
        }
        ClearAllRegisterEvent();
        closed?.SetResult();
    }

    /// <summary>Whoever holds it forgets it.</summary>
    private protected virtual void Leave() => Parent?.m_listChild.Remove((UIWindowWidget)this);

    private void Tell(bool visible)
    {
        foreach (var child in m_listChild.ToArray())
        {
            if (child.IsCreated && child.Owner.ActiveInHierarchy)
                child.Tell(visible);
        }
        try
        {
            Hear(visible);
        }
        catch (Exception e)
        {
            // The other windows still have to come or go.
            EngineConsole.Exception(e);
        }
    }

    private void Hear(bool visible)
    {
        if (!visible)
        {
            OnHidden();
            return;
        }
        if (!m_firstVisible)
        {
            m_firstVisible = true;
            OnFirstVisible();
        }
        OnVisible();
    }

    private void TellOrder()
    {
        foreach (var child in m_listChild)
        {
            if (child.Visible)
                child.TellOrder();
        }
        OnSortingOrderChg();
    }

    // The widgets of a window or widget. They come and go with it. All of these give null where there is no such object or template.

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

    // Lists: as many widgets of one kind as there are things to show. Those that stand there already are used again.

    /// <summary>
    /// Brings a list of widgets to a length: <c>AdjustIconNum(rows, mails.Count, m_Rows)</c>, then fill each row. They are copies of
    /// <paramref name="template"/>, or of the template that is called like their class.
    /// </summary>
    protected void AdjustIconNum<T>(List<T> list, int count, Transform parent, SceneObject? template = null) where T : UIWindowWidget, new()
    {
        filling.Remove(list);
        while (list.Count < count)
        {
            if (AddIcon(list, parent, template) is null)
                return;
        }
        RemoveUnuseItem(list, count);
    }

    /// <summary>Makes or removes widgets until there are so many. For long lists: only some a frame. <paramref name="update"/> fills each one with its index.</summary>
    protected async Task AsyncAdjustIconNum<T>(
        List<T> list, int count, Transform parent, int maxNumPerFrame = 5, Action<T, int>? update = null, SceneObject? template = null) where T : UIWindowWidget, new()
    {
        var run = filling[list] = new();
        for (var i = 0; i < count; i++)
        {
            if ((i < list.Count ? list[i] : AddIcon(list, parent, template)) is not { } item)
                break;
            update?.Invoke(item, i);
            if ((i + 1) % maxNumPerFrame != 0)
                continue;
            await Frame.Next();
            if (IsDestroyed || filling.GetValueOrDefault(list) != run)
                return;
        }
        filling.Remove(list);
        RemoveUnuseItem(list, count);
    }

    /// <summary>Takes away what is left over behind <paramref name="count"/> widgets.</summary>
    protected static void RemoveUnuseItem<T>(List<T> list, int count) where T : UIWindowWidget
    {
        for (var i = list.Count - 1; i >= count; i--)
            list[i].Destroy();
        if (list.Count > count)
            list.RemoveRange(count, list.Count - count);
    }

    private T? AddIcon<T>(List<T> list, Transform parent, SceneObject? template) where T : UIWindowWidget, new()
    {
        var item = template is null ? CreateWidgetByType<T>(parent) : CreateWidgetByTemplate<T>(template, parent);
        if (item is not null)
            list.Add(item);
        return item;
    }
}

public enum UIWindowBaseType { None, Window, Widget }

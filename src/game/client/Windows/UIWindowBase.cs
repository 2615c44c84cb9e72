namespace QinglanValley;

/// <summary>
/// A window, or a widget in one: something that is made once, shown and hidden as often as needed, and closed. What it must do
/// each frame belongs into <c>OnUpdate</c>, which is only called while it is seen.
/// </summary>
public abstract partial class UIWindowBase : UIBase
{
    private readonly List<UIWindowWidget> m_listChild = [];
    private TaskCompletionSource? closed;
    private bool m_firstVisible;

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
}

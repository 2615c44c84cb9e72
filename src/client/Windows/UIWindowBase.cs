namespace QinglanValley;

/// <summary>A window, or a widget in one: something that is made once, shown and hidden as often as needed, and closed.</summary>
public abstract class UIWindowBase : Component
{
    private readonly List<UIWindowWidget> widgets = [];

    public bool Visible { get; private set; }

    /// <summary>Closed for good, though its last picture may still be fading.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>Shows or hides it with all that is in it; only a real change is told.</summary>
    public void Show(bool visible)
    {
        if (IsDestroyed || Visible == visible)
            return;
        Visible = visible;
        if (visible)
            Owner.Active = true;
        Tell(visible);
        if (!visible && !this.IsGone())
            Owner.Active = false;
    }

    /// <summary>Once, before it is first shown: for buttons, widgets and texts.</summary>
    protected virtual void OnSpawn() { }

    /// <summary>Once, when it closes, after its widgets.</summary>
    protected virtual void OnDespawn() { }

    protected virtual void OnVisible() { }
    protected virtual void OnHidden() { }

    /// <summary>Makes a widget that stands in the template a part of this: it comes and goes with it.</summary>
    protected T RegisterWidget<T>(T widget) where T : UIWindowWidget
    {
        widgets.Add(widget);
        widget.Spawn();
        widget.Show(true);
        return widget;
    }

    internal void Spawn() => OnSpawn();

    internal void Despawn()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        foreach (var widget in widgets)
            widget.Despawn();
        OnDespawn();
    }

    private void Tell(bool visible)
    {
        foreach (var widget in widgets)
        {
            if (widget.Owner.ActiveInHierarchy)
                widget.Tell(visible);
        }
        if (visible)
            OnVisible();
        else
            OnHidden();
    }
}

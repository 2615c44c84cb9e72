using K7.Middleware;

namespace KXUI;

/// <summary>A panel, or a widget in one, for an <see cref="IUIManager"/>.</summary>
public interface IKXUIComponent
{
    Transform transform { get; }
    SceneObject sceneObject { get; }

    /// <summary><see cref="OnCreate"/> was called; one that is used again needs no second time.</summary>
    bool IsInited { get; set; }

    /// <summary>While it is the newest panel, all others are hidden.</summary>
    bool IsMonopolized { get; }

    void OnCreate();
    void OnSpawn(params object?[] parameters);
    void OnDespawn();
}

/// <summary>Short ways to the parts of a panel.</summary>
public abstract class BaseUI : Component
{
    public void Hide() => Owner.Active = false;
    public virtual void Close() => KXEngineTools.SafeDestroySceneObject(Owner);

    /// <summary>Finds what the template doesn't bind, at a path or on this object itself.</summary>
    protected void Bind<T>(ref T? target, string? path = null) where T : class =>
        target ??= string.IsNullOrEmpty(path) ? Get<T>() : Owner.Find(path)?.Get<T>();

    protected static void BindListener(Button? button, Action? clicked, BUTTON_TYPE type = BUTTON_TYPE.CLICK)
    {
        if (button is not null)
            button.Clicked = clicked;
    }

    protected static void BindListener(Toggle? toggle, Action<bool>? changed, TOGGLE_TYPE type = TOGGLE_TYPE.SWITCH)
    {
        if (toggle is not null)
            toggle.Changed = changed;
    }

    protected static void BindListener(Slider? slider, Action<float>? changed)
    {
        if (slider is not null)
            slider.Changed = changed;
    }

    /// <summary>For the first text in it.</summary>
    protected static void SetText<T>(T? component, string text, Color? color = null) where T : Component =>
        Set(component?.GetBelow<Label>(), text, color);

    /// <summary>For its child "Text".</summary>
    protected static void SetText(SceneObject? it, string text, Color? color = null) => Set(it?.Find("Text")?.Get<Label>(), text, color);

    protected static void ClearChildren(Transform transform) => KXEngineTools.DestroyChildren(transform);

    private static void Set(Label? label, string text, Color? color)
    {
        if (label is null)
            return;
        label.Text = text;
        label.Color = color ?? label.Color;
    }
}

public abstract class BasePanel : BaseUI, IKXUIComponent
{
    [NotAuthored]
    public bool IsInited { get; set; }

    public virtual bool IsMonopolized => false;

    public Transform transform => Transform;
    public SceneObject sceneObject => Owner;

    public virtual void OnCreate() { }
    public virtual void OnSpawn(params object?[] parameters) { }
    public virtual void OnDespawn() { }

    /// <summary>By the manager that is bound as the program's own, or by itself if that one doesn't know it.</summary>
    public override void Close()
    {
        Hide();
        if (Solo<IUIManager>.One?.DestroyPanel(this) != true && !this.IsGone())
            Owner.Destroy();
    }
}

/// <summary>What a button is for, as a note to readers.</summary>
public enum BUTTON_TYPE { CLICK, SWITCH, CUSTOM }

/// <inheritdoc cref="BUTTON_TYPE"/>
public enum TOGGLE_TYPE { SWITCH, CUSTOM }

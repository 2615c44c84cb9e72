/*
 * Gives panels null-tolerant helpers for finding parts, attaching handlers and setting text. A
 * part that is missing is skipped silently, so one class can serve templates that lack some of its
 * controls.
 */
using K7.Middleware;

namespace KXUI;

/// <summary>Short ways to the parts of a panel.</summary>
public abstract class BaseUI : Component
{
    public void Hide() => Owner.Active = false;
    public virtual void Close() => KXEngineTools.SafeDestroySceneObject(Owner);

    /// <summary>Finds what the template doesn't bind, at a path or on this object itself.</summary>
    protected void Bind<T>(ref T? target, string? path = null) where T : class =>
        target ??= string.IsNullOrEmpty(path) ? Get<T>() : Owner.Find(path)?.Get<T>();

    /// <summary>
    /// Assigns instead of adding: a second call replaces the earlier handler, and null removes it.
    /// </summary>
    protected static void BindListener(Button? button, Action? clicked, BUTTON_TYPE type = BUTTON_TYPE.CLICK)
    {
        if (button is not null)
            button.Clicked = clicked;
    }

    /// <summary>
    /// Replaces the handler too, so binding again when a panel is reused doesn't make it run twice.
    /// </summary>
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

    /// <summary>
    /// Both SetText overloads end here, with null when their search found no label.
    /// </summary>
    private static void Set(Label? label, string text, Color? color)
    {
        if (label is null)
            return;
        label.Text = text;
        // Without a colour the label keeps the one it has.
        label.Color = color ?? label.Color;
    }
}

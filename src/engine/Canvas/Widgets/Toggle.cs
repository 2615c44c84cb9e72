namespace Engine;

/// <summary>On or off. In a <see cref="ToggleGroup"/> only one is on: tabs, choices.</summary>
public class Toggle : Control, IClickHandler
{
    private bool isOn;

    public bool IsOn
    {
        get => isOn;
        set
        {
            // While it is being loaded nobody listens yet, and its group may still be missing.
            if (Owner.LivingWorld is null)
                isOn = value;
            else
                Switch(value);
        }
    }

    /// <summary>Left out, it is the nearest one above, if there is one.</summary>
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Members.Remove(this);
            field = value;
            value?.Members.Add(this);
        }
    }

    /// <summary>After every change, by the player or by code. In a group the one that goes off reports first.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Shown while this is on: a tick, a glow.</summary>
    public SceneObject? Mark { get; set; }

    /// <summary>Stands in for the picture of <see cref="Control.Target"/> while this is on.</summary>
    public Sprite? OnPicture { get; set; }

    /// <summary>The colour of the first text below while this is on.</summary>
    public Color? OnLabelColor { get; set; }

    private protected override Sprite? OwnPicture => isOn ? OnPicture : null;

    public virtual void OnClick(PointerEvent e)
    {
        if (e.Button == 0 && IsUsable)
            IsOn = !IsOn;
    }

    protected internal override void OnWake()
    {
        Group ??= Transform.Parent?.Owner.GetAbove<ToggleGroup>();
        ShowMark();
    }

    protected internal override void OnDestroyed() => Group = null;

    private void Switch(bool value)
    {
        if (isOn == value || (!value && Group.Alive() is { AllowsNone: false } strict && strict.Chosen == this))
            return;
        isOn = value;
        if (value)
            Group.Alive()?.SwitchOffOthers(this);
        ShowMark();
        EngineConsole.Guard(Changed, value);
    }

    /// <summary>Goes off for another one of its group.</summary>
    internal void GiveWay()
    {
        isOn = false;
        ShowMark();
        EngineConsole.Guard(Changed, false);
    }

    private void ShowMark()
    {
        if (Mark.Alive() is { } mark)
            mark.Active = isOn;
        if (OnLabelColor is not null && Label is { } label)
            label.ColorInstead = isOn ? OnLabelColor : null;
    }
}

/// <summary>Toggles of which only one is on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>The one that is on may be switched off without choosing another.</summary>
    public bool AllowsNone { get; set; }

    /// <summary>The toggle that is on.</summary>
    public Toggle? Chosen => Members.Find(static toggle => toggle.IsOn && !toggle.Destroyed);

    internal List<Toggle> Members { get; } = [];

    internal void SwitchOffOthers(Toggle chosen)
    {
        // Those who hear of it may change the group.
        for (var i = 0; i < Members.Count; i++)
        {
            if (Members[i] != chosen && Members[i] is { IsOn: true, Destroyed: false } other)
                other.GiveWay();
        }
    }
}

namespace Tools.UI.Card;

/// <summary>Switches its object on or off when the scene begins, however its author left it.</summary>
public sealed class UiStartEnabler : Component
{
    public bool StartsActive { get; set; }

    protected override void OnStart() => Owner.Active = StartsActive;
}

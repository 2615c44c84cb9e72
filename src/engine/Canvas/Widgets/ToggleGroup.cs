namespace Engine;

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

namespace Engine;

/// <summary>Settings for its object and all below it.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Off, buttons and fields in it show that they can't be used.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off, the pointer reaches what lies behind.</summary>
    public bool BlocksPointer { get; set; } = true;
}

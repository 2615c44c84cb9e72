namespace Engine;

public enum InputKind
{
    PointerMove,
    PointerDown,
    PointerUp,
    Wheel,
    KeyDown,
    KeyUp,
    /// <summary>Finished text from the keyboard or an input method.</summary>
    Text,
    /// <summary>Text that an input method is still composing.</summary>
    Composing,
}

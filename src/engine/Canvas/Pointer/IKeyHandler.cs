namespace Engine;

/// <summary>Something that can have the keyboard to itself, as a text field does.</summary>
public interface IKeyHandler
{
    void OnFocus(bool focused);

    /// <summary>A key, a text or a composing event.</summary>
    void OnKey(InputEvent e, HeldKeys held);
}

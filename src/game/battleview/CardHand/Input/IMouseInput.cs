namespace Tools.UI;

/// <summary>What the pointer does to an object. Whoever listens adds himself, or takes the place of all others.</summary>
public interface IMouseInput
{
    Action<PointerEvent>? OnPointerClick { get; set; }
    Action<PointerEvent>? OnPointerDown { get; set; }

    /// <summary>The pointer that pressed it was let go. Not once a drag has begun.</summary>
    Action<PointerEvent>? OnPointerUp { get; set; }

    Action<PointerEvent>? OnBeginDrag { get; set; }
    Action<PointerEvent>? OnDrag { get; set; }
    Action<PointerEvent>? OnEndDrag { get; set; }
    Action<PointerEvent>? OnDrop { get; set; }
    Action<PointerEvent>? OnPointerEnter { get; set; }
    Action<PointerEvent>? OnPointerExit { get; set; }

    Vector2 MousePosition { get; }

    /// <summary>Where the pointer went since the last time that somebody asked; aside counts more than up and down.</summary>
    DragDirection DragDirection { get; }
}

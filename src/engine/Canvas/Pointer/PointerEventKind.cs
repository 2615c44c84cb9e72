namespace Engine;

public enum PointerEventKind { Press, Release, PressLost, Click, Enter, Exit, BeginDrag, Drag, EndDrag, Drop, Scroll }

/*
 * Keys the actions kept by EventTrigger, which tells PressLost as Release.
 */
namespace Engine;

public enum PointerEventKind { Press, Release, PressLost, Click, Enter, Exit, Grab, BeginDrag, Drag, EndDrag, Drop, Scroll }

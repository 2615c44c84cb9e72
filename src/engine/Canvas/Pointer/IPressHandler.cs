namespace Engine;

public interface IPressHandler : IPointerHandler
{
    void OnPress(PointerEvent e) { }

    /// <summary>The pointer that pressed this was let go, wherever it is by then. Not once a drag has begun.</summary>
    void OnRelease(PointerEvent e) { }

    /// <summary>A drag began or the window lost the focus: there will be no release and no click.</summary>
    void OnPressLost(PointerEvent e) { }
}

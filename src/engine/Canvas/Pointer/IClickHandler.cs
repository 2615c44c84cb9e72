namespace Engine;

public interface IClickHandler : IPointerHandler
{
    /// <summary>Pressed and released on this, without a drag between.</summary>
    void OnClick(PointerEvent e);
}

namespace Engine;

public interface IDropHandler : IPointerHandler
{
    /// <summary>Something was dragged here and let go.</summary>
    void OnDrop(PointerEvent e);
}

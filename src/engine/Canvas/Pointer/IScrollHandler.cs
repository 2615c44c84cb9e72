/*
 * Brings wheel events to a component, unless its Wants refuses Scroll.
 */
namespace Engine;

public interface IScrollHandler : IPointerHandler
{
    void OnScroll(PointerEvent e);
}

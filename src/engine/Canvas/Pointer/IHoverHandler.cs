namespace Engine;

/// <summary>Hears when the pointer comes over its object, those below it included, and when it leaves.</summary>
public interface IHoverHandler : IPointerHandler
{
    void OnEnter(PointerEvent e) { }
    void OnExit(PointerEvent e) { }
}

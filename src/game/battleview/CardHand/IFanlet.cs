using Patterns.StateMachine;

namespace Tools.UI.Card;

/// <summary>A card on the screen, as its pile, its states and its motions know it.</summary>
public interface IFanlet : IStateMachineHandler, IFanletComponents, IFanletTransform
{
    bool IsSelecting { get; }
    bool IsDragSelecting { get; }
    bool IsHovering { get; }
    bool IsDisabled { get; }

    void Disable();
    void Enable();

    /// <summary>Nothing else of its hand can be chosen meanwhile.</summary>
    void Select();

    /// <inheritdoc cref="Select"/>
    void DragSelect();

    void Unselect();
    void Hover();
    void Draw();
    void Discard();
}

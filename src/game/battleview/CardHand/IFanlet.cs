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

/// <summary>What a card consists of.</summary>
public interface IFanletComponents
{
    FanletParameters CardConfigsParameters { get; }

    /// <summary>Sees the cards.</summary>
    Camera? MainCamera { get; }

    /// <summary>The one that it lies in.</summary>
    IFanletHand? Hand { get; set; }

    /// <summary>All that is drawn of it.</summary>
    ReadOnlySpan<Drawable> Renderers { get; }

    /// <summary>The card's own size, whatever lies on it.</summary>
    SpriteRenderer MyRenderer { get; }

    /// <summary>Without it nobody can press the card.</summary>
    Collider? Collider { get; }

    IMouseInput Input { get; }
    SceneObject Owner { get; }
    Transform Transform { get; }

    /// <summary>Draws it over the other cards, or at its place among them.</summary>
    void BringForward(bool forward);
}

/// <summary>How a card moves. Speeds are those of <see cref="FanletParameters"/>.</summary>
public interface IFanletTransform
{
    UiMotionBaseCard Movement { get; }
    UiMotionBaseCard Rotation { get; }
    UiMotionBaseCard Scale { get; }

    /// <summary>Over the screen. How near the card lies to the viewer follows from its place among its siblings.</summary>
    void MoveTo(Vector3 position, float speed, float delay = 0) => Movement.Execute(position, speed, delay);

    /// <summary>To or from the viewer as well.</summary>
    void MoveToWithZ(Vector3 position, float speed, float delay = 0) => Movement.Execute(position, speed, delay, withZ: true);

    void RotateTo(Vector3 euler, float speed) => Rotation.Execute(euler, speed);
    void ScaleTo(Vector3 scale, float speed, float delay = 0) => Scale.Execute(scale, speed, delay);
}

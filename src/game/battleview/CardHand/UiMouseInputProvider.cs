namespace Tools.UI;

/// <summary>Tells others what the pointer does to its object.</summary>
public sealed class UiMouseInputProvider : Component, IMouseInput, IPressHandler, IClickHandler, IDragHandler, IDropHandler, IHoverHandler
{
    private Vector2 oldDragPosition;

    [NotAuthored] public Action<PointerEvent>? OnPointerClick { get; set; }
    [NotAuthored] public Action<PointerEvent>? OnPointerDown { get; set; }
    [NotAuthored] public Action<PointerEvent>? OnPointerUp { get; set; }
    [NotAuthored] public Action<PointerEvent>? OnBeginDrag { get; set; }
    [NotAuthored] public Action<PointerEvent>? OnDrag { get; set; }
    [NotAuthored] public Action<PointerEvent>? OnEndDrag { get; set; }
    [NotAuthored] public Action<PointerEvent>? OnDrop { get; set; }
    [NotAuthored] public Action<PointerEvent>? OnPointerEnter { get; set; }
    [NotAuthored] public Action<PointerEvent>? OnPointerExit { get; set; }

    public Vector2 MousePosition => Input.PointerPosition;

    public DragDirection DragDirection
    {
        get
        {
            var way = MousePosition - oldDragPosition;
            oldDragPosition = MousePosition;
            return way.x > 0 ? DragDirection.Right
                : way.x < 0 ? DragDirection.Left
                : way.y > 0 ? DragDirection.Top
                : way.y < 0 ? DragDirection.Down
                : DragDirection.None;
        }
    }

    /// <summary>What nobody listens to is left to others on the object, or above it.</summary>
    bool IPointerHandler.Wants(PointerEventKind kind) => kind switch
    {
        PointerEventKind.Press => OnPointerDown is not null || OnPointerUp is not null,
        PointerEventKind.BeginDrag => OnBeginDrag is not null || OnDrag is not null || OnEndDrag is not null,
        PointerEventKind.Enter => OnPointerEnter is not null || OnPointerExit is not null,
        PointerEventKind.Click => OnPointerClick is not null,
        PointerEventKind.Drop => OnDrop is not null,
        _ => true,
    };

    void IPressHandler.OnPress(PointerEvent e) => OnPointerDown?.Invoke(e);
    void IPressHandler.OnRelease(PointerEvent e) => OnPointerUp?.Invoke(e);
    void IClickHandler.OnClick(PointerEvent e) => OnPointerClick?.Invoke(e);
    void IDragHandler.OnBeginDrag(PointerEvent e) => OnBeginDrag?.Invoke(e);
    void IDragHandler.OnDrag(PointerEvent e) => OnDrag?.Invoke(e);
    void IDragHandler.OnEndDrag(PointerEvent e) => OnEndDrag?.Invoke(e);
    void IDropHandler.OnDrop(PointerEvent e) => OnDrop?.Invoke(e);
    void IHoverHandler.OnEnter(PointerEvent e) => OnPointerEnter?.Invoke(e);
    void IHoverHandler.OnExit(PointerEvent e) => OnPointerExit?.Invoke(e);

    protected override void OnStart()
    {
        if (Scenes.First<ColliderPicker>() is null)
            EngineConsole.Error($"{GetType().FullName} needs a {typeof(ColliderPicker).FullName} on a camera");
    }
}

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

public enum DragDirection
{
    None = 0,
    Down = 1,
    Left = 2,
    Top = 3,
    Right = 4,
}

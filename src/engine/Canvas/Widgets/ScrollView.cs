namespace Engine;

/// <summary>
/// A window onto something larger. The content is a child of the viewport; with a <see cref="FitToContent"/> it grows with
/// what it holds.
/// </summary>
public sealed class ScrollView : CanvasComponent, IDragHandler, IScrollHandler
{
    private const float SettleRate = 12, SlowDown = 0.135f, WheelUnits = 90;

    private Vector2 grabbed, contentThen, speed, lastPlace;
    private (Vector2, Vector2, Vector2) reported;
    private bool isHeld;

    public RectTransform Content { get; set; } = null!;

    /// <summary>The part through which the content is seen; without one, this object's rectangle.</summary>
    public RectTransform? Viewport { get; set; }

    /// <summary>What the content is seen through, be it <see cref="Viewport"/> or this object.</summary>
    public RectTransform Window => Viewport ?? Rect;

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>Above 0, this asks its group for the height of its content, up to so much; only then there is something to scroll.</summary>
    public float GrowsTo { get; set => Arrange(ref field, value); }

    /// <summary>The content can be pulled a little beyond its ends, and returns.</summary>
    public bool Elastic { get; set; } = true;

    /// <summary>Whether the content glides on after it was let go.</summary>
    public bool Inertia { get; set; } = true;

    public ScrollBar? HorizontalBar { get; set => field = Join(value); }
    public ScrollBar? VerticalBar { get; set => field = Join(value); }

    /// <summary>After each movement, and when content or viewport change their size.</summary>
    public Action<Vector2>? Changed { get; set; }

    /// <summary>Like <see cref="Changed"/> and before it: who listens there finds the content as it is seen now.</summary>
    internal event Action? Moved;

    /// <summary>(0, 0) shows the lower left end of the content, (1, 1) the upper right.</summary>
    [NotAuthored]
    public Vector2 Position
    {
        get => new(PositionAlong(Axis.X), PositionAlong(Axis.Y));
        set
        {
            speed = default;
            MoveTo(Axis.X, value.x);
            MoveTo(Axis.Y, value.y);
        }
    }

    /// <summary>0 is the bottom.</summary>
    [NotAuthored]
    public float VerticalPosition { get => PositionAlong(Axis.Y); set => Position = Position with { y = value }; }

    [NotAuthored]
    public float HorizontalPosition { get => PositionAlong(Axis.X); set => Position = Position with { x = value }; }

    /// <summary>The part of the content that lies behind the window, as the content's children count their places.</summary>
    internal Rect Seen
    {
        get
        {
            Vector2 at = Content.LocalPosition, scale = Content.LocalScale;
            var window = Window.Local;
            return new((window.x - at.x) / scale.x, (window.y - at.y) / scale.y, window.width / scale.x, window.height / scale.y);
        }
    }

    /// <summary>Moves the content no further than it takes to see a part of it whole.</summary>
    public void Show(RectTransform part)
    {
        speed = default;
        Rect wanted = part.WorldRect, seen = Window.WorldRect;
        Bring(Axis.X, wanted.x < seen.x ? seen.x - wanted.x : MathF.Min(0, seen.Right - wanted.Right));
        Bring(Axis.Y, wanted.Top > seen.Top ? seen.Top - wanted.Top : MathF.Max(0, seen.y - wanted.y));

        void Bring(Axis axis, float way)
        {
            // The view itself may be scaled.
            var scale = seen.Size.Along(axis) / Window.Size.Along(axis);
            Place(axis, Within(axis, Start.Along(axis) + way / scale));
        }
    }

    /// <summary>A touch stops what still glides.</summary>
    void IDragHandler.OnGrab(PointerEvent e) => speed = default;

    void IDragHandler.OnBeginDrag(PointerEvent e)
    {
        if (e.Button != 0)
            return;
        isHeld = true;
        grabbed = Local(e.PressPosition);
        contentThen = lastPlace = Start;
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (!isHeld)
            return;
        var way = Local(e.Position) - grabbed;
        Pull(Axis.X, way.x);
        Pull(Axis.Y, way.y);
    }

    void IDragHandler.OnEndDrag(PointerEvent e) => isHeld = false;

    void IScrollHandler.OnScroll(PointerEvent e)
    {
        speed = default;
        var axis = Vertical ? Axis.Y : Axis.X;
        var by = e.Wheel.y != 0 ? -e.Wheel.y : e.Wheel.x;
        Place(axis, Within(axis, Start.Along(axis) + by * WheelUnits * (axis == Axis.Y ? 1 : -1)));
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        (isHeld, speed) = (false, default);
    }

    protected internal override void OnLateUpdate()
    {
        var seconds = Time.UnscaledDelta;
        if (isHeld && seconds > 0)
            speed = Vector2.Lerp(speed, (Start - lastPlace) / seconds, seconds * 10);
        lastPlace = Start;
        if (!isHeld)
        {
            Glide(Axis.X, seconds);
            Glide(Axis.Y, seconds);
        }
        Report();
    }

    private ScrollBar? Join(ScrollBar? bar)
    {
        if (bar is not null)
            bar.View = this;
        return bar;
    }

    internal override Wish? Measure(Axis axis)
    {
        if (axis == Axis.X || GrowsTo <= 0)
            return null;
        var height = MathF.Min(Content.SizeNow.y * Content.LocalScale.y, GrowsTo);
        return new(height, height);
    }

    internal void FollowBar(ScrollBar bar) => MoveTo(bar == HorizontalBar ? Axis.X : Axis.Y, bar.Value);

    /// <summary>The content's lower left corner, seen from the viewport's.</summary>
    private Vector2 Start
    {
        get
        {
            var content = ContentSize;
            return (Vector2)Content.LocalPosition - Content.Pivot * content + Window.Pivot * Window.Size;
        }
    }

    private Vector2 ContentSize => Content.Size * (Vector2)Content.LocalScale;

    private Vector2 Local(Vector2 pixels) => Canvas.PointIn(Window, pixels);

    private bool Moves(Axis axis) => axis == Axis.X ? Horizontal : Vertical;

    /// <summary>How much of the content is out of sight.</summary>
    private float Hidden(Axis axis) => ContentSize.Along(axis) - Window.Size.Along(axis);

    /// <summary>The nearest start that leaves no gap. Short content stands at the left and at the top.</summary>
    private float Within(Axis axis, float start)
    {
        var hidden = Hidden(axis);
        if (hidden <= 0)
            return axis == Axis.X ? 0 : -hidden;
        return Math.Clamp(start, -hidden, 0);
    }

    private float PositionAlong(Axis axis)
    {
        var hidden = Hidden(axis);
        if (hidden <= 0.01f)
            return axis == Axis.X ? 0 : 1;
        return Math.Clamp(-Start.Along(axis) / hidden, 0, 1);
    }

    private void MoveTo(Axis axis, float position)
    {
        if (Moves(axis))
            Place(axis, Within(axis, -position * Hidden(axis)));
    }

    private void Place(Axis axis, float start)
    {
        if (!Moves(axis))
            return;
        var by = start - Start.Along(axis);
        if (by != 0)
            Content.AnchoredPosition = Content.AnchoredPosition.With(axis, Content.AnchoredPosition.Along(axis) + by);
    }

    private void Pull(Axis axis, float way)
    {
        var wanted = contentThen.Along(axis) + way;
        var allowed = Within(axis, wanted);
        var beyond = wanted - allowed;
        if (beyond != 0 && Elastic)
        {
            // The further it is pulled, the less it follows.
            var room = MathF.Max(1, Window.Size.Along(axis));
            beyond = MathF.Sign(beyond) * room * (1 - 1 / (MathF.Abs(beyond) * 0.55f / room + 1));
            allowed += beyond;
        }
        Place(axis, allowed);
    }

    private void Glide(Axis axis, float seconds)
    {
        if (!Moves(axis))
            return;
        var start = Start.Along(axis);
        var goal = Within(axis, start);
        var pace = speed.Along(axis);
        if (start != goal)
        {
            // What stands beyond its end returns, whatever brought it there.
            pace = 0;
            var left = (start - goal) * MathF.Exp(-SettleRate * seconds);
            Place(axis, !Elastic || MathF.Abs(left) < 0.5f ? goal : goal + left);
        }
        else if (pace != 0)
        {
            pace *= MathF.Pow(SlowDown, seconds);
            if (!Inertia || MathF.Abs(pace) < 10)
                pace = 0;
            var next = start + pace * seconds;
            Place(axis, Elastic ? next : Within(axis, next));
        }
        speed = speed.With(axis, pace);
    }

    private void Report()
    {
        var now = (Start, ContentSize, Window.Size);
        if (now == reported)
            return;
        reported = now;
        Show(HorizontalBar, Axis.X);
        Show(VerticalBar, Axis.Y);
        EngineConsole.Guard(Moved);
        EngineConsole.Guard(Changed, Position);
    }

    private void Show(ScrollBar? bar, Axis axis)
    {
        if (bar.IsGone())
            return;
        var hidden = Hidden(axis);
        bar.Owner.Active = hidden > 0.5f;
        bar.Show(PositionAlong(axis), Window.Size.Along(axis) / MathF.Max(1, ContentSize.Along(axis)));
    }
}

namespace Engine;

/// <summary>
/// Shows the rectangles below it. On top of a hierarchy it covers the screen, or stands in the world; inside another
/// canvas it can give its part an order of its own.
/// </summary>
public sealed class Canvas : CanvasComponent
{
    public CanvasMode Mode { get; set => Arrange(ref field, value); }

    /// <summary>The screen for which a <see cref="CanvasMode.Scaled"/> canvas is laid out.</summary>
    public Vector2 Reference { get; set => Arrange(ref field, value); } = new(1920, 1080);

    /// <summary>0 keeps the reference width on every screen, 1 its height; without a number all of it stays visible.</summary>
    public float? Match { get; set => Arrange(ref field, value); }

    /// <summary>Higher ones lie in front and get the pointer first. It counts on top of a hierarchy and with <see cref="OwnOrder"/>.</summary>
    public int Order { get; set; }

    /// <summary>Inside another canvas: drawn by <see cref="Order"/> among all canvases, not at its place in the hierarchy.</summary>
    public bool OwnOrder { get; set; }

    /// <summary>Through which the pointer looks at a canvas that stands in the world; without one, the main camera.</summary>
    public Camera? Camera { get; set; }

    public bool IsRoot => Transform.Parent is not RectTransform;

    /// <summary>The canvas on top of the hierarchy.</summary>
    public Canvas Root
    {
        get
        {
            var root = this;
            for (var at = Transform; at is not null; at = at.Parent)
                root = at.Owner.Get<Canvas>() ?? root;
            return root;
        }
    }

    /// <summary>How many pixels of the window one unit takes; 1 in the world.</summary>
    public float PixelsPerUnit
    {
        get
        {
            var root = Root;
            if (root.Mode != CanvasMode.Scaled)
                return 1;
            float across = World.Screen.Width / root.Reference.x, up = World.Screen.Height / root.Reference.y;
            return root.Match is { } match
                ? MathF.Pow(across, 1 - match) * MathF.Pow(up, match)
                : MathF.Min(across, up);
        }
    }

    /// <summary>A point of the window, origin at its bottom left, in the units in which positions on this canvas count.</summary>
    public Vector2 FromPixels(Vector2 pixels) => pixels / PixelsPerUnit;

    /// <inheritdoc cref="FromPixels"/>
    public Vector2 ToPixels(Vector2 point) => point * PixelsPerUnit;

    /// <summary>A point of the window as <paramref name="rect"/> sees it, whose pivot is the origin.</summary>
    public static Vector2 PointIn(RectTransform rect, Vector2 pixels) =>
        rect.Owner.GetAbove<Canvas>()?.Root.RayAt(pixels) is { } ray && rect.Meet(ray) is { } point ? point : default;

    /// <summary>A new canvas over the whole screen.</summary>
    public static Canvas Create(string name, int order = 0, CanvasMode mode = CanvasMode.Scaled)
    {
        var it = SceneObject.Detached(name, rectangle: true);
        var canvas = it.Add<Canvas>();
        (canvas.Mode, canvas.Order) = (mode, order);
        it.Enter(World.Current.Scenes.Active);
        return canvas;
    }

    protected internal override void OnEnabled()
    {
        World.Canvases.Add(this);
        if (IsRoot && Mode == CanvasMode.World)
            Owner.GetOrAdd<CanvasInWorld>();
        base.OnEnabled();
    }

    protected internal override void OnDisabled()
    {
        World.Canvases.Remove(this);
        base.OnDisabled();
    }

    /// <summary>What a point of the window looks at, on top of a hierarchy.</summary>
    internal Ray? RayAt(Vector2 pixels) => Mode == CanvasMode.World
        ? (Camera.Alive() ?? Camera.Main)?.RayAt(pixels)
        : new(FromPixels(pixels), Vector3.Forward);

    /// <summary>Brings one that covers the screen to the screen's size.</summary>
    internal void FitScreen()
    {
        if (!IsRoot || Mode == CanvasMode.World)
            return;
        var size = new Vector2(World.Screen.Width, World.Screen.Height) / PixelsPerUnit;
        Rect.SizeDelta = size;
        var middle = Rect.Pivot * size;
        if ((Vector2)Transform.Position != middle)
            Transform.Position = middle;
    }
}

/// <summary>What one unit of a canvas is.</summary>
public enum CanvasMode
{
    /// <summary>The screen is about 1920 x 1080 units large, whatever its pixels.</summary>
    Scaled,
    /// <summary>A pixel, with the origin at the bottom left: for what follows things of the world.</summary>
    Pixels,
    /// <summary>A unit of the world, in which the canvas stands: cameras see it.</summary>
    World,
}

/// <summary>A component whose settings decide how much room it and its neighbours get.</summary>
public abstract class CanvasComponent : Component
{
    /// <summary>Derived classes call this one too.</summary>
    protected internal override void OnEnabled() => Unsettle();

    /// <inheritdoc cref="OnEnabled"/>
    protected internal override void OnDisabled() => Unsettle();

    /// <summary>What this asks for along one axis; null when it doesn't mind.</summary>
    internal virtual Wish? Measure(Axis axis) => null;

    /// <summary>Sets a field and, when that changes it, has the surroundings arranged anew.</summary>
    private protected void Arrange<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Unsettle();
    }

    private protected void Unsettle() => (Owner.Transform as RectTransform)?.Unsettle();
}

/// <summary>Settings for its object and all below it.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Off, buttons and fields in it show that they can't be used.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off, the pointer reaches what lies behind.</summary>
    public bool BlocksPointer { get; set; } = true;
}

/// <summary>Cuts off what lies below its object and outside its rectangle.</summary>
public sealed class Mask : Component;

/// <summary>Shows a canvas to the cameras, among the other things of the world.</summary>
internal sealed class CanvasInWorld : Drawable
{
    protected internal override void Draw(Painter painter, Camera camera)
    {
        if (Get<Canvas>() is { Enabled: true } canvas)
            World.Canvases.DrawInWorld(canvas, painter);
    }
}

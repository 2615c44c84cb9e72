using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Fills a <see cref="Painter"/> with each frame: what the cameras see, the canvases over it, then what tools draw on top.</summary>
public sealed class Renderer : WorldSystem
{
    private readonly List<Camera> cameras = [];
    private readonly List<Drawable> drawables = [];
    private readonly List<IOverlay> overlays = [];
    private readonly List<Seen> seen = [];
    private readonly ImmediateGui gui;
    private readonly Action<Component> drawImmediate;
    private int added;

    public Renderer()
    {
        gui = new(Painter);
        drawImmediate = component => component.OnDrawImmediate(gui);
    }

    public override Stage Stage => Stage.Draw;

    /// <summary>False while nobody sees the picture: then none is painted.</summary>
    public bool IsSeen { get; set; } = true;

    /// <summary>The frame, ready for <see cref="IGraphics"/> after each step of the world.</summary>
    public Painter Painter { get; } = new(room: 1 << 16);

    /// <summary>What all that draws may read by its name: how much snow lies, where the player is.</summary>
    public Dictionary<string, Vector4> Values { get; } = [];

    internal Camera? MainCamera => cameras.Find(static camera => !camera.IsGone() && camera.Owner.Tag == Camera.MainTag);
    internal Light? Light { get; set; }
    internal Mist? Mist { get; set; }

    public void Add(IOverlay overlay) => overlays.Add(overlay);
    public void Remove(IOverlay overlay) => overlays.Remove(overlay);

    internal void Add(Camera camera) => cameras.Add(camera);
    internal void Remove(Camera camera) => cameras.Remove(camera);

    internal void Add(Drawable drawable)
    {
        (drawable.Slot, drawable.Age) = (drawables.Count, added++);
        drawables.Add(drawable);
    }

    internal void Remove(Drawable drawable)
    {
        if (drawable.Slot < 0)
            return;
        drawables[^1].Slot = drawable.Slot;
        drawables[drawable.Slot] = drawables[^1];
        drawables.RemoveAt(drawables.Count - 1);
        drawable.Slot = -1;
    }

    internal Color MistAt(float depth) => Mist is { IsActive: true } mist ? mist.At(depth) : default;

    public override void Step()
    {
        if (!IsSeen)
            return;
        Sort(cameras, static camera => camera.Order);
        Sort(overlays, static overlay => overlay.Order);
        Painter.Begin();
        foreach (var camera in cameras)
        {
            if (camera is { Target: { } target, IsOverlay: false })
            {
                Painter.BeginPass(target, target.Width, target.Height, default);
                Show(camera);
            }
        }
        Painter.BeginPass(null, World.Screen.Width, World.Screen.Height, Color.Black);
        foreach (var camera in cameras)
        {
            if (camera is { Target: null, IsOverlay: false })
                Show(camera);
        }
        for (var i = 0; i < overlays.Count; i++)
        {
            Painter.Reset();
            try { overlays[i].Draw(Painter); }
            catch (Exception e) { EngineConsole.Exception(e); }
        }
        Painter.Reset();
        gui.Begin(World.Screen.Height, World.Input);
        World.Each(Callbacks.DrawImmediate, drawImmediate);
    }

    private void Show(Camera camera)
    {
        var area = camera.Area;
        Painter.Reset();
        Painter.ClipTo(area);
        var clip = Painter.Clip;
        if (!camera.IsOverlay)
        {
            // Where the ground ends there is nothing but mist.
            if (camera.Background.a > 0)
                Painter.Picture(Painter.White, area, new(0, 0, 1, 1), Mist is { IsActive: true } ? Mist.Color : camera.Background);
            if (camera.Backdrop is { } backdrop)
            {
                var size = backdrop.Size * MathF.Max(area.width / backdrop.Size.x, area.height / backdrop.Size.y);
                Painter.Sprite(backdrop, new(area.Center.x - size.x / 2, area.Center.y - size.y / 2, size.x, size.y), Color.White);
            }
        }

        foreach (var drawable in drawables)
        {
            if (drawable.IsActive && camera.Sees(drawable.Owner))
                seen.Add(new(drawable, drawable.Material.Queue, drawable.Order, camera.DepthOf(drawable.Foot)));
        }
        seen.Sort();
        var matrix = camera.Matrix;
        var light = Light is { IsActive: true } ? Light.Color : Color.White;
        foreach (var (drawable, _, _, depth) in CollectionsMarshal.AsSpan(seen))
        {
            Painter.Reset();
            Painter.SetCamera(matrix);
            Painter.Clip = clip;
            Painter.Shade = drawable.Material.Change(new(light, MistAt(depth)));
            try { drawable.Draw(Painter, camera); }
            catch (Exception e) { EngineConsole.Exception(e); }
        }
        // The next scene may have no such camera, and this list would keep the whole old one in memory.
        seen.Clear();
        if (camera.IsOverlay)
            return;
        foreach (var overlay in camera.Stack)
        {
            if (overlay is { IsOverlay: true, IsActive: true })
                Show(overlay);
        }
    }

    /// <summary>Equal ones keep their places.</summary>
    private static void Sort<T>(List<T> list, Func<T, int> order)
    {
        for (var i = 1; i < list.Count; i++)
        {
            for (var at = i; at > 0 && order(list[at]) < order(list[at - 1]); at--)
                (list[at], list[at - 1]) = (list[at - 1], list[at]);
        }
    }

    private readonly record struct Seen(Drawable Drawable, int Queue, int Order, float Depth) : IComparable<Seen>
    {
        public int CompareTo(Seen other)
        {
            var result = Queue.CompareTo(other.Queue);
            if (result == 0)
                result = Order.CompareTo(other.Order);
            // Depths are rounded, or noise would decide what covers what in one plane.
            if (result == 0)
                result = MathF.Round(other.Depth * 1000).CompareTo(MathF.Round(Depth * 1000));
            return result != 0 ? result : Drawable.Age.CompareTo(other.Drawable.Age);
        }
    }
}

/// <summary>A picture over what the cameras see, such as a canvas. Give it to the <see cref="Renderer"/>.</summary>
public interface IOverlay
{
    /// <summary>Higher ones lie on top.</summary>
    int Order { get; }

    /// <summary>Draws with coordinates in pixels of the screen, from its bottom left, unless it sets another camera.</summary>
    void Draw(Painter painter);
}

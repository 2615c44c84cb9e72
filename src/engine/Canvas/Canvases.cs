using System.Numerics;

namespace Engine;

/// <summary>All canvases of a world: what they show, from back to front, and what lies under a point, from front to back.</summary>
public sealed class Canvases : IOverlay
{
    /// <summary>How far pictures may reach out of their rectangles with shadows and glow.</summary>
    private const float Outside = 64;

    private readonly World world;
    private readonly List<Canvas> all = [];
    private bool isShown;

    internal Canvases(World world)
    {
        this.world = world;
        world.Screen.Resized += FitScreen;
    }

    internal List<Canvas> All => all;

    int IOverlay.Order => 0;

    internal void Add(Canvas canvas)
    {
        if (!isShown)
        {
            isShown = true;
            world.System<Renderer>().Add(this);
            world.System<InputRouter>();
        }
        all.Add(canvas);
        canvas.FitScreen();
    }

    internal void Remove(Canvas canvas) => all.Remove(canvas);

    internal void FitScreen()
    {
        foreach (var canvas in all)
            canvas.FitScreen();
    }

    /// <summary>Draws the canvases that cover the screen.</summary>
    public void Draw(Painter painter)
    {
        Sort();
        var scale = 0f;
        foreach (var canvas in all)
        {
            if (!IsLayer(canvas) || canvas.Root is not { Mode: not CanvasMode.World } root)
                continue;
            var size = root.FromPixels(new(world.Screen.Width, world.Screen.Height));
            if (scale != root.PixelsPerUnit)
            {
                scale = root.PixelsPerUnit;
                painter.SetCamera(Matrix4x4.CreateOrthographicOffCenter(0, size.x, 0, size.y, -10_000, 10_000));
            }
            Draw(canvas, painter, new(0, 0, size.x, size.y));
        }
    }

    /// <summary>Draws one that stands in the world, with those in it.</summary>
    internal void DrawInWorld(Canvas root, Painter painter)
    {
        foreach (var canvas in all)
        {
            if (IsLayer(canvas) && canvas.Root == root)
                Draw(canvas, painter, new(-1e9f, -1e9f, 2e9f, 2e9f));
        }
    }

    /// <summary>The frontmost object at a point of the window that takes the pointer. Canvases in the world lie behind all others.</summary>
    public SceneObject? Find(Vector2 pixels)
    {
        Sort();
        return Find(pixels, inWorld: false) ?? Find(pixels, inWorld: true);
    }

    private SceneObject? Find(Vector2 pixels, bool inWorld)
    {
        for (var i = all.Count - 1; i >= 0; i--)
        {
            var canvas = all[i];
            if (IsLayer(canvas) && canvas.Root is { } root && root.Mode == CanvasMode.World == inWorld
                && root.RayAt(pixels) is { } ray && IsOpenTo(canvas, ray) && Find(canvas.Rect, canvas, ray) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Drawn by its order; the others are a part of the canvas above them.</summary>
    private static bool IsLayer(Canvas canvas) => !canvas.Destroyed && (canvas.OwnOrder || canvas.IsRoot);

    private static void Draw(Canvas canvas, Painter painter, Rect visible)
    {
        var (alpha, clip) = (1f, painter.Clip);
        // What lies above in the hierarchy holds for a canvas with its own order too.
        for (var at = canvas.Transform.Parent as RectTransform; at is not null; at = at.Parent as RectTransform)
        {
            if (at.Owner.Get<CanvasGroup>() is { Enabled: true } group)
                alpha *= group.Alpha;
            if (at.Owner.Get<Mask>() is { Enabled: true })
                visible = Clip(painter, at, visible);
        }
        Draw(canvas.Rect, canvas, painter, alpha, visible);
        painter.Clip = clip;
    }

    private static void Draw(RectTransform at, Canvas canvas, Painter painter, float alpha, Rect visible)
    {
        var components = at.Owner.Components;
        var masks = false;
        for (var i = 0; i < components.Count; i++)
        {
            switch (components[i])
            {
                case CanvasGroup { Enabled: true } group:
                    alpha *= group.Alpha;
                    break;
                case Mask { Enabled: true }:
                    masks = true;
                    break;
                case Canvas inner when inner != canvas && (inner.OwnOrder || !inner.Enabled):
                    return;
            }
        }
        if (alpha <= 0)
            return;

        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is Graphic { Enabled: true, Destroyed: false } graphic)
                Draw(graphic, at, painter, alpha, visible);
        }
        var clip = painter.Clip;
        if (masks)
            visible = Clip(painter, at, visible);
        if (visible.width > 0 && visible.height > 0)
        {
            for (var i = 0; i < at.Children.Count; i++)
            {
                if (at.Children[i] is RectTransform { Owner: { Active: true, Destroyed: false } } child)
                    Draw(child, canvas, painter, alpha, visible);
            }
        }
        painter.Clip = clip;
    }

    private static void Draw(Graphic graphic, RectTransform at, Painter painter, float alpha, Rect visible)
    {
        var color = (graphic.ColorInstead ?? graphic.Color) * graphic.Tint;
        if (color.a <= 0)
            return;
        var whole = at.WorldRect;
        var seen = new Rect(whole.x - Outside, whole.y - Outside, whole.width + 2 * Outside, whole.height + 2 * Outside);
        if (!seen.Touches(visible))
            return;
        painter.Matrix = at.Matrix;
        painter.Opacity = alpha;
        var area = at.Local;
        try
        {
            graphic.Draw(painter, new(area.x + graphic.Nudge.x, area.y + graphic.Nudge.y, area.width, area.height), color);
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
        }
    }

    private static Rect Clip(Painter painter, RectTransform mask, Rect visible)
    {
        painter.Matrix = mask.Matrix;
        painter.ClipTo(mask.Local);
        return visible.Intersect(mask.WorldRect);
    }

    private static bool IsOpenTo(Canvas canvas, Ray ray)
    {
        for (var at = canvas.Transform.Parent as RectTransform; at is not null; at = at.Parent as RectTransform)
        {
            if (Closes(at, ray))
                return false;
        }
        return true;
    }

    private static bool Closes(RectTransform at, Ray ray) =>
        at.Owner.Get<CanvasGroup>() is { Enabled: true, BlocksPointer: false }
        || (at.Owner.Get<Mask>() is { Enabled: true } && !at.IsMetBy(ray));

    private static SceneObject? Find(RectTransform at, Canvas canvas, Ray ray)
    {
        if (Closes(at, ray) || (at.Owner.Get<Canvas>() is { } inner && inner != canvas && (inner.OwnOrder || !inner.Enabled)))
            return null;
        for (var i = at.Children.Count - 1; i >= 0; i--)
        {
            if (at.Children[i] is RectTransform { Owner: { Active: true, Destroyed: false } } child && Find(child, canvas, ray) is { } found)
                return found;
        }
        return TakesPointer(at.Owner) && at.IsMetBy(ray) ? at.Owner : null;
    }

    private static bool TakesPointer(SceneObject it)
    {
        for (var i = 0; i < it.Components.Count; i++)
        {
            if (it.Components[i] is { Enabled: true, Destroyed: false } component && component is Graphic { BlocksPointer: true } or IPointerHandler)
                return true;
        }
        return false;
    }

    /// <summary>From back to front; canvases of one order as they stand in the hierarchy.</summary>
    private void Sort()
    {
        for (var i = 1; i < all.Count; i++)
        {
            var canvas = all[i];
            var to = i;
            for (; to > 0 && IsBefore(canvas, all[to - 1]); to--)
                all[to] = all[to - 1];
            all[to] = canvas;
        }
    }

    private static bool IsBefore(Canvas one, Canvas other) =>
        one.Order != other.Order ? one.Order < other.Order : IsBefore(one.Transform, other.Transform);

    private static bool IsBefore(Transform one, Transform other)
    {
        int depth = Depth(one), otherDepth = Depth(other);
        var isDeeper = depth > otherDepth;
        for (; depth > otherDepth; depth--)
            one = one.Parent!;
        for (; otherDepth > depth; otherDepth--)
            other = other.Parent!;
        if (one == other)
            return !isDeeper;
        while (one.Parent != other.Parent)
            (one, other) = (one.Parent!, other.Parent!);
        return one.SiblingIndex < other.SiblingIndex;

        static int Depth(Transform at)
        {
            var depth = 0;
            for (; at.Parent is not null; at = at.Parent)
                depth++;
            return depth;
        }
    }
}

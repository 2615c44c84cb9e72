namespace Engine;

/// <summary>Pushes an object about its place, less and less, and leaves it where it would be without.</summary>
internal sealed class ShakeTween : TweenRun
{
    [ThreadStatic] private static Stack<ShakeTween>? free;

    private Transform target = null!;
    private float strength, pushes;
    private int push;
    private float direction;
    private Vector3 from, to, offset, shown;

    internal static ShakeTween Take(Transform target, float strength, float pushes)
    {
        var tween = (free ??= []).TryPop(out var used) ? used : new();
        (tween.target, tween.strength, tween.pushes) = (target, strength, pushes);
        (tween.push, tween.from, tween.to, tween.offset) = (-1, default, default, default);
        return tween;
    }

    protected override void Begin() => direction = Random.Shared.NextSingle() * 360;

    protected override void Show(float share)
    {
        var at = share * pushes;
        while (push < (int)at)
        {
            push++;
            from = to;
            // Each push goes back across the middle, up to a quarter turn aside.
            direction += 135 + Random.Shared.NextSingle() * 90;
            to = Quaternion.AngleAxis(direction, Vector3.Forward) * Vector3.Right * (strength * (1 - share));
        }
        Place(share == 1 ? default : Vector3.Lerp(from, to, at - push));
    }

    protected override void Abandon()
    {
        if (!target.Owner.Destroyed)
            Place(default);
    }

    protected override void Return()
    {
        target = null!;
        free!.Push(this);
    }

    private void Place(Vector3 next)
    {
        var now = target.LocalPosition;
        // Whoever placed it anew meanwhile did so without the push.
        var middle = now.IsNear(shown) ? now - offset : now;
        offset = next;
        shown = middle + next;
        target.LocalPosition = shown;
    }
}

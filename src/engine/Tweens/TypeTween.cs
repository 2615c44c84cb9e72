namespace Engine;

/// <summary>Writes a text letter by letter. The letters stand where they will stay from the first one on.</summary>
internal sealed class TypeTween : TweenRun
{
    [ThreadStatic] private static Stack<TypeTween>? free;

    private Label target = null!;

    internal static TypeTween Take(Label target)
    {
        var tween = (free ??= []).TryPop(out var used) ? used : new();
        tween.target = target;
        return tween;
    }

    protected override void Begin() { }

    protected override void Show(float share) => target.Shown = share == 1 ? int.MaxValue : (int)(share * target.Length);

    /// <summary>Whoever stops it wants the whole text, or sets another one.</summary>
    protected override void Abandon() => target.Shown = int.MaxValue;

    protected override void Return()
    {
        target = null!;
        free!.Push(this);
    }
}

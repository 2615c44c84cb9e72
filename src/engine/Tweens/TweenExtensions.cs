namespace Engine;

/// <summary>The changes that the game makes all the time. <see cref="Tween.To"/> makes any other.</summary>
public static class TweenExtensions
{
    public static Tween MoveTo(this Transform it, Vector3 place, float seconds) =>
        Tween.To(it, static it => it.Position, static (it, value) => it.Position = value, place, seconds).Moving();

    public static Tween LocalMoveTo(this Transform it, Vector3 place, float seconds) =>
        Tween.To(it, static it => it.LocalPosition, static (it, value) => it.LocalPosition = value, place, seconds).Moving();

    public static Tween LocalMoveXTo(this Transform it, float x, float seconds) =>
        Tween.To(it, static it => it.LocalPosition.x, static (it, value) => it.LocalPosition = it.LocalPosition with { x = value }, x, seconds).Moving();

    public static Tween LocalMoveYTo(this Transform it, float y, float seconds) =>
        Tween.To(it, static it => it.LocalPosition.y, static (it, value) => it.LocalPosition = it.LocalPosition with { y = value }, y, seconds).Moving();

    public static Tween AnchoredMoveTo(this RectTransform it, Vector2 place, float seconds) =>
        Tween.To(it, static it => it.AnchoredPosition, static (it, value) => it.AnchoredPosition = value, place, seconds).Moving();

    /// <summary>The shortest way round.</summary>
    public static Tween RotateTo(this Transform it, Quaternion rotation, float seconds) =>
        Tween.To(it, static it => it.Rotation, static (it, value) => it.Rotation = value, rotation, seconds);

    public static Tween RotateTo(this Transform it, Vector3 euler, float seconds) =>
        it.RotateTo(Quaternion.FromEuler(euler), seconds);

    /// <summary>Turns forward toward a point, as seen from where it stands now.</summary>
    public static Tween TurnTo(this Transform it, Vector3 point, float seconds) =>
        it.RotateTo(Quaternion.LookRotation(point - it.Position), seconds);

    public static Tween ScaleTo(this Transform it, Vector3 scale, float seconds) =>
        Tween.To(it, static it => it.LocalScale, static (it, value) => it.LocalScale = value, scale, seconds);

    public static Tween ScaleTo(this Transform it, float scale, float seconds) => it.ScaleTo(Vector3.One * scale, seconds);

    public static Tween ScaleYTo(this Transform it, float y, float seconds) =>
        Tween.To(it, static it => it.LocalScale.y, static (it, value) => it.LocalScale = it.LocalScale with { y = value }, y, seconds);

    /// <summary>Shakes it in the plane of the screen, by up to <paramref name="strength"/> units, dying away.</summary>
    public static Tween Shake(this Transform it, float seconds, float strength, float pushesPerSecond = 20) =>
        World.Current.System<Tweens>().Start(ShakeTween.Take(it, strength, seconds * pushesPerSecond), it, typeof(ShakeTween), seconds).With(Ease.Linear);

    public static Tween ColorTo(this IColored it, Color color, float seconds) =>
        Tween.To(it, static it => it.Color, static (it, value) => it.Color = value, color, seconds);

    /// <summary>Changes only the opacity of its colour.</summary>
    public static Tween FadeTo(this IColored it, float alpha, float seconds) =>
        Tween.To(it, static it => it.Color.a, static (it, value) => it.Color = it.Color.WithAlpha(value), alpha, seconds);

    public static Tween FadeTo(this CanvasGroup it, float alpha, float seconds) =>
        Tween.To(it, static it => it.Alpha, static (it, value) => it.Alpha = value, alpha, seconds);

    public static Tween FillTo(this Image it, float amount, float seconds) =>
        Tween.To(it, static it => it.Amount, static (it, value) => it.Amount = value, amount, seconds);

    public static Tween VolumeTo(this AudioSource it, float volume, float seconds) =>
        Tween.To(it, static it => it.Volume, static (it, value) => it.Volume = value, volume, seconds);

    /// <summary>Writes a text letter by letter. Tags take effect and aren't written; when it is stopped the whole text is there.</summary>
    public static Tween TypeTo(this Label it, string text, float seconds)
    {
        var tween = World.Current.System<Tweens>().Start(TypeTween.Take(it), it, typeof(TypeTween), seconds).With(Ease.Linear);
        (it.Text, it.Shown) = (text, 0);
        return tween;
    }

    /// <summary>Stops all tweens of this very component where they are.</summary>
    public static void StopTweens(this EngineObject it) => World.Current.System<Tweens>().Stop(it);

    public static void StopTweens(this Transform it) => World.Current.System<Tweens>().Stop(it);
}

/// <summary>What has one colour over all: pictures, texts, lights.</summary>
public interface IColored
{
    Color Color { get; set; }
}

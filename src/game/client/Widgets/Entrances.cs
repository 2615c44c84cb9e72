namespace QinglanValley;

public static class Entrances
{
    private const float Seconds = 0.5f;

    /// <summary>Shows a part of a window that was hidden: it moves to its place while it fades in.</summary>
    /// <param name="way">Where it comes from, seen from its place.</param>
    public static void ComeInFrom(this SceneObject part, Vector2 way, Ease ease = Ease.OutBack)
    {
        if (part.Active)
            return;
        part.Active = true;
        var rect = part.Rect;
        var place = rect.AnchoredPosition;
        rect.AnchoredPosition += way;
        _ = rect.AnchoredMoveTo(place, Seconds).With(ease);
        var group = part.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _ = group.FadeTo(1, Seconds);
    }
}

/// <summary>Fades in when it first appears.</summary>
public sealed class AutoFadeInPanel : Component
{
    public float m_Duration = 0.5f;

    protected override void OnStart()
    {
        var group = Owner.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _ = group.FadeTo(1, m_Duration);
    }
}

/// <summary>Comes to its place from above, or from the right, while it fades in.</summary>
public sealed class AutoMoveFadeIn : Component
{
    public float m_Duration = 0.5f;
    public float m_Delay = 0.1f;
    public float m_MoveDistance = 100;

    /// <summary>When it first appears.</summary>
    public bool m_AutoFadeIn = true;

    /// <summary>From above.</summary>
    public bool m_MoveUp = true;

    public void BeginFadeIn()
    {
        var group = Owner.GetOrAdd<CanvasGroup>();
        group.Alpha = 0;
        _ = group.FadeTo(1, m_Duration).After(m_Delay);
        if (!Owner.IsRectangle)
            return;
        var place = Rect.AnchoredPosition;
        Rect.AnchoredPosition += m_MoveUp ? new Vector2(0, m_MoveDistance) : new Vector2(m_MoveDistance, 0);
        _ = Rect.AnchoredMoveTo(place, m_Duration).After(m_Delay);
    }

    protected override void OnStart()
    {
        if (m_AutoFadeIn)
            BeginFadeIn();
    }
}

/// <summary>Unfolds from a line, and swings a little.</summary>
public sealed class AutoScaledInTransform : Component
{
    public float m_Duration = 0.7f;

    protected override void OnStart()
    {
        var height = Transform.LocalScale.y;
        Transform.SetLocalScaleY(0);
        _ = Transform.ScaleYTo(height, m_Duration).With(Ease.OutElastic);
    }
}

/// <summary>A picture that comes out of the dark.</summary>
public sealed class AutoBlackFadeInImage : Component
{
    public float m_Duration = 0.5f;

    protected override void OnStart()
    {
        var image = Get<Image>()!;
        var color = image.Color;
        image.Color = Color.Black;
        _ = image.ColorTo(color, m_Duration);
    }
}

/// <summary>Lets its children appear one after another. A list that was filled again calls <see cref="BeginFadeIn"/>.</summary>
public sealed class FadeInChildrenHelper : Component
{
    /// <summary>Later children come together with this one: nobody waits for the end of a long list.</summary>
    private const int LastStep = 15;

    /// <summary>From one child to the next.</summary>
    public float m_Delay = 0.1f;

    public float m_Duration = 0.5f;

    /// <summary>The children fade in by themselves when it first appears.</summary>
    public bool m_AutoFadeIn = true;

    public void BeginFadeIn()
    {
        var step = 0;
        foreach (var child in Transform.Children)
        {
            // In long lists most of them are out of sight.
            if (!child.Owner.Active)
                continue;
            var group = child.Owner.GetOrAdd<CanvasGroup>();
            group.Alpha = 0;
            _ = group.FadeTo(1, m_Duration).After(m_Delay * Math.Min(step++, LastStep));
        }
    }

    protected override void OnStart()
    {
        if (m_AutoFadeIn)
            BeginFadeIn();
    }
}

/// <summary>Is heard when it first appears.</summary>
public sealed class AutoPlayAudioEffect : Component
{
    public AudioClip? m_Clip;
    public float m_Delay;

    public void DoPlay()
    {
        if (m_Clip is not null)
            AudioManager.Instance?.PlayEffect(m_Clip);
    }

    protected override async void OnStart()
    {
        if (m_Delay > 0)
            await Frame.Wait(m_Delay);
        if (!this.IsGone())
            DoPlay();
    }
}

/// <summary>Comes and goes, again and again.</summary>
public sealed class AutoBlinkUI : Component
{
    public float m_Speed = 1;

    private CanvasGroup group = null!;

    protected override void OnStart() => group = Owner.GetOrAdd<CanvasGroup>();

    protected override void OnUpdate() => group.Alpha = MathF.Abs(MathF.Sin((float)Time.Now * m_Speed));
}

/// <summary>Breathes: grows and shrinks without end.</summary>
public sealed class AutoScaleImage : Component
{
    /// <summary>A breath takes 2π seconds at 1.</summary>
    public float speed = 1;

    /// <summary>How much it grows, against its size.</summary>
    public float scale = 0.2f;

    /// <summary>Whether the image unfolds first.</summary>
    public bool scaledAnim;

    private double? _startTime;

    protected override async void OnStart()
    {
        if (scaledAnim)
        {
            Transform.SetLocalScaleY(0);
            if (!await Transform.ScaleYTo(1, 0.7f).With(Ease.OutElastic))
                return;
            await Frame.Wait(1);
        }
        _startTime = World.Time.Now;
    }

    protected override void OnUpdate()
    {
        if (_startTime is { } start)
            Transform.LocalScale = Vector3.One * (1 + scale * MathF.Sin((float)(Time.Now - start) * speed));
    }
}

public static class TextTweenHelper
{
    /// <summary>Writes a text letter by letter; its marks count as none.</summary>
    public static Tween TweenText(Label target, string? text, float seconds) => target.TypeTo(text ?? "", seconds).With(Ease.Linear);
}

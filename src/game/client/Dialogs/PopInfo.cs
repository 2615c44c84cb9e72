namespace QinglanValley;

/// <summary>A short message that goes by itself once it can be read. Later ones push it up.</summary>
public sealed class PopInfo : UIWindow
{
    /// <summary>The clip has come so far when the text is there, and shows it for a while by itself.</summary>
    private const float Arrival = 0.3f, Shown = 1.5f, LettersPerSecond = 8, Longest = 6;

    private static readonly Color ink = Color.Parse("#332A30"), jade = Color.Parse("#3C8F80"), vermilion = Color.Parse("#C43A2A");

    public Label m_Content = null!;

    /// <summary>Brings it in, and takes it away at its end.</summary>
    public ClipPlayer m_Animation = null!;

    public Image Bar { get; set; } = null!;

    private bool isShown;

    /// <summary>What a long text needs beyond that.</summary>
    private float more;

    public override bool AllowMultiInstance => true;
    public override UIWindowType GetWindowType => UIWindowType.WindowTop;
    public override bool HasOwnMotion => true;

    public void Show(string text, PopKind kind = PopKind.Note)
    {
        m_Content.Text = text;
        foreach (var stroke in Bar.Owner.AllBelow<Image>())
            stroke.Color = kind switch { PopKind.Success => jade, PopKind.Refusal => vermilion, _ => ink };
        if (kind == PopKind.Refusal)
            AudioManager.Instance?.PlayBeside("ui/refuse.ogg");
        foreach (var other in Transform.Parent!.Children)
        {
            if (other != Transform && other.Owner.Get<PopInfo>() is { } earlier)
                earlier.Bar.Rect.AnchoredPosition += new Vector2(0, Bar.Rect.Height);
        }
        m_Animation.Play();
        more = MathF.Min(text.Length / LettersPerSecond, Longest) - Shown;
        isShown = true;
    }

    protected override void OnUpdate()
    {
        if (more > 0 && m_Animation.State is { Time: >= Arrival } state)
        {
            more -= Time.Delta;
            state.Speed = more > 0 ? 0 : 1;
        }
        if (isShown && !m_Animation.IsPlaying)
            Close();
    }
}

/// <summary>What a short message tells: it has a colour for each.</summary>
public enum PopKind { Note, Success, Refusal }

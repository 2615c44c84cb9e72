namespace QinglanValley;

/// <summary>A picture behind a story that is told over the windows, and who stands before it.</summary>
public sealed class AVGBackground : UIWindow
{
    private const string Pictures = "Assets/BuildSource/AVGBackground/";
    private const float FadeSeconds = 0.5f, PostureFade = 0.2f;

    public Image m_Background = null!;

    /// <summary>From left to right.</summary>
    public FigureImage[] m_Models = [];

    public override bool IsFullScreen => true;
    public override bool HasOwnMotion => true;

    /// <summary>The picture comes out of the dark, also when there was another one before.</summary>
    /// <param name="black">How bright it gets: 0 stays black, 1 is the picture as it is.</param>
    public void Show(string background, float black)
    {
        m_Background.Sprite = World.Current.Assets.Get<Sprite>($"{Pictures}{background}.png");
        m_Background.Color = Color.Black;
        _ = m_Background.ColorTo(new(black, black, black), FadeSeconds);
    }

    /// <summary>He takes this place. Nobody stands in two.</summary>
    public void ShowModel(string character, int place)
    {
        var model = m_Models[place];
        HideModel(character);
        model.Character = character;
        model.Owner.Active = true;
    }

    public void HideModel(string character) => FindModel(character)?.Owner.Active = false;

    /// <summary>Null while he isn't seen.</summary>
    public FigureImage? FindModel(string character) => Array.Find(m_Models, model => model.Owner.Active && model.Character == character);

    /// <summary>He does this once, or goes on with it if it has no end.</summary>
    public async Task TakePosture(string character, string posture)
    {
        if (FindModel(character)?.Drawing is { } drawing && drawing.Play(posture, PostureFade) is { } state && await state.Finished)
            drawing.Play("idle", PostureFade);
    }
}

namespace QinglanValley;

/// <summary>A place on the road: a floor, or a fight of a dungeon.</summary>
public sealed class InfiniteTowerFloorItem : Component
{
    private const float HopHeight = 40, HopSeconds = 1;

    public Toggle Button { get; set; } = null!;
    public Label Text { get; set; } = null!;

    /// <summary>Won already. While it is chosen it has its number.</summary>
    public SceneObject Finish { get; set; } = null!;

    public SceneObject Boss { get; set; } = null!;

    /// <summary>Winning it opens something.</summary>
    public SceneObject Info { get; set; } = null!;

    /// <summary>The hero, where he stands.</summary>
    public SceneObject Icon { get; set; } = null!;

    /// <summary>The way to the next place.</summary>
    public RectTransform Way { get; set; } = null!;

    /// <summary>The road goes up and down: how high it is at its n-th place.</summary>
    public static float HeightAt(int index) => 45 * MathF.Sin(index * 0.8f) + (index % 2 == 0 ? -26 : 26);

    public void Show(string name, bool isWon, Action chosen)
    {
        Text.Text = name;
        Finish.Active = isWon;
        Button.Changed = isOn =>
        {
            Finish.Active = isWon && !isOn;
            if (isOn)
                chosen();
        };
    }

    /// <summary>Puts it on the road.</summary>
    public void Stand(int index, bool isLast)
    {
        var (from, to) = (new Vector2(0, HeightAt(index)), new Vector2(Rect.Width, HeightAt(index + 1)));
        Button.Rect.AnchoredPosition = from;
        Way.Owner.Active = !isLast;
        var dots = Way.Children;
        for (var i = 0; i < dots.Count; i++)
            ((RectTransform)dots[i]).AnchoredPosition = Vector2.Lerp(from, to, 0.36f + 0.28f * i / (dots.Count - 1));
    }

    protected override void OnStart() => _ = Icon.Transform.LocalMoveYTo(Icon.Transform.LocalPosition.y + HopHeight, HopSeconds).With(Ease.Linear).Swing();
}

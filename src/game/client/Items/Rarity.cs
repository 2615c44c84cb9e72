namespace QinglanValley;

/// <summary>How the rarities of cards and things are painted.</summary>
public static class Rarity
{
    private static readonly Color n = Color.Parse("#A9A598"), r = Color.Parse("#3F7FC0"), sr = Color.Parse("#A4529F"), ssr = Color.Parse("#E2982C");

    /// <summary>For the white frames of tiles.</summary>
    public static Color ColorOf(string? quality) => quality switch { "R" => r, "SR" => sr, "SSR" => ssr, _ => n };

    /// <summary>The frame of a whole card.</summary>
    public static Sprite? FrameOf(string? quality) =>
        World.Current.Assets.Get<Sprite>($"Assets/BuildSource/UIResource/Skin/card_{quality switch { "R" => "r", "SR" => "sr", "SSR" => "ssr", _ => "n" }}.png");

    /// <summary>The frame of a thing, from 1 for the usual ones to 5.</summary>
    public static Sprite? FrameOf(int quality) => World.Current.Assets.Get<Sprite>($"Assets/BuildSource/UIResource/Common/ItemIcon/frame_{quality}.png");
}

using System.Runtime.CompilerServices;

namespace QinglanValley;

/// <summary>The pictures of heroes and skills, by the keys of their cards.</summary>
public static class CardCovers
{
    private const string Folder = "Assets/BuildSource/CardCover/", Story = "PVE";

    private static readonly ConditionalWeakTable<Sprite, Sprite> squares = [];

    private static Sprite? Unknown => Load("unknown_man");

    /// <summary>What a role of a story is called when the player has it as a hero.</summary>
    public static string WithoutStory(string key) => key.Replace(Story, "", StringComparison.Ordinal);

    public static bool HasPortrait(string roleKey) => Load($"{roleKey}/{roleKey}_头像") is not null;

    /// <summary>A hero's head, for lists; a stranger's when there is none.</summary>
    public static Sprite? Portrait(string roleKey) => Load($"{roleKey}/{roleKey}_头像") ?? Load($"{roleKey}_头像") ?? Unknown;

    /// <summary>A hero from head to foot, for cards.</summary>
    public static Sprite? Role(string roleKey) => Load($"{roleKey}/{roleKey}_卡牌") ?? (WithoutStory(roleKey) is var hero && hero != roleKey ? Role(hero) : null);

    public static Sprite? Skill(string cardKey) => Load(cardKey) ?? Load(WithoutStory(cardKey)) ?? Unknown;

    /// <summary>The middle of a skill's card, for lists.</summary>
    public static Sprite? SkillTile(string cardKey) => Skill(cardKey) is { } card ? Square(card) : null;

    /// <summary>The middle of any picture.</summary>
    public static Sprite Square(Sprite whole) => squares.GetValue(whole, Cut);

    private static Sprite Cut(Sprite whole)
    {
        var (area, side) = (whole.Area, MathF.Min(whole.Size.x, whole.Size.y));
        return new(whole.Texture, new(area.x + (area.width - side) / 2, area.y + (area.height - side) / 2, side, side));
    }

    private static Sprite? Load(string name) => World.Current.Assets.Find<Sprite>($"{Folder}{name}.png");
}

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

namespace QinglanValley;

/// <summary>The pictures of heroes and skills, by the keys of their cards.</summary>
public static class CardCovers
{
    private const string Folder = "Assets/BuildSource/CardCover/", Story = "PVE";

    private static Sprite? Unknown => Load("unknown_man");

    /// <summary>What a role of a story is called when the player has it as a hero.</summary>
    public static string WithoutStory(string key) => key.Replace(Story, "", StringComparison.Ordinal);

    public static bool HasPortrait(string roleKey) => Load($"{roleKey}/{roleKey}_头像") is not null;

    /// <summary>A hero's head, for lists; a stranger's when there is none.</summary>
    public static Sprite? Portrait(string roleKey) => Load($"{roleKey}/{roleKey}_头像") ?? Load($"{roleKey}_头像") ?? Unknown;

    /// <summary>A hero from head to foot, for cards.</summary>
    public static Sprite? Role(string roleKey) => Load($"{roleKey}/{roleKey}_卡牌");

    public static Sprite? Skill(string cardKey) => Load(cardKey) ?? Load(WithoutStory(cardKey)) ?? Unknown;

    private static Sprite? Load(string name) => UIManager.LoadAsset<Sprite>($"{Folder}{name}.png");
}

using Scripts.GUI;

namespace QinglanValley;

/// <summary>What formations show of a card.</summary>
/// <param name="Quality">Chooses its frame.</param>
/// <param name="Level">As it is written on the card.</param>
public sealed record DeckCard(string Key, CardType Type, string Name, string? Quality, string Level, RageCost Cost)
{
    /// <summary>One of the player's cards; none when he doesn't have it any more.</summary>
    /// <param name="bonus">What is written behind its own level.</param>
    public static DeckCard? Of(GameData player, string key, CardType type, string bonus)
    {
        if (player.GetGameCardByKey(key) is not { } card)
            return null;
        var level = player.GetCurLevel(key, (int)(type == CardType.Role ? GameCardType.HERO : GameCardType.SKILL));
        return new(key, type, card.showname ?? "", card.quality, $"{level}{bonus}级", RageCost.Of(key, type, level));
    }
}

/// <summary>The two halves of a formation.</summary>
public enum CardType
{
    Role = 0,
    Skill = 1,
}

/// <summary>What a card costs in a battle.</summary>
/// <param name="Text">A hero has two: to enter, and for the ultimate skill.</param>
/// <param name="Total">Both together.</param>
public readonly record struct RageCost(string Text, int Total)
{
    private const string NoUltimate = "空奥义";

    /// <param name="level">The hero's, on which the cost of a skill may depend.</param>
    public static RageCost Of(string key, CardType type, int level) => type switch
    {
        CardType.Skill => BattleAssetLoader.Get<CardAsset>(key) is { } card ? new($"{card.Cost}", card.Cost) : new("", 0),
        CardType.Role => OfRole(key, level),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "There are heroes and skills"),
    };

    private static RageCost OfRole(string key, int level)
    {
        var entering = Number(ConfigTable.Get<BattleRoleBean>(key)?.SubCost);
        var ultimate = BattleAssetLoader.Get<SkillAsset>(BattleAssetLoader.Get<RoleAsset>(key)?.Aoyi.FirstOrDefault() ?? NoUltimate);
        var casting = Number(BattleViewConvertor.ConvertRuntimeVarWithCalculate(key, "", level, ultimate?.NuqiCost));
        return new($"{entering}/{casting}", entering + casting);
    }

    private static int Number(string? text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? (int)number : 0;
}

/// <summary>What a player does to a formation with one card.</summary>
public enum OperationType
{
    Add = 0,
    Remove = 1,
}

/// <summary>A card that can join a formation, in the list beside it.</summary>
public sealed class DeckCardItemUI : Component
{
    public Label m_CardName = null!;
    public Label m_LevelText = null!;
    public Label m_CostText = null!;
    public Image m_Image = null!;
    public Image m_Frame = null!;
    public Button m_UpButton = null!;
    public Button m_InfoButton = null!;

    public void Show(DeckCard card, Action added, Action informed)
    {
        (m_CardName.Text, m_LevelText.Text, m_CostText.Text) = (card.Name, card.Level, card.Cost.Text);
        m_Image.Sprite = card.Type == CardType.Role ? CardCovers.Portrait(CardCovers.WithoutStory(card.Key)) : CardCovers.SkillTile(card.Key);
        m_Frame.Color = Rarity.ColorOf(card.Quality);
        m_UpButton.Clicked = added;
        m_InfoButton.Clicked = informed;
    }
}

/// <summary>A card as it lies in a formation, or the empty place for one.</summary>
public sealed class DeckSlotUI : Component
{
    public SceneObject m_Empty = null!;
    public Image m_Image = null!;
    public Image m_Frame = null!;

    /// <summary>Name and level.</summary>
    public SceneObject m_Button = null!;
    public Label m_Text = null!;
    public Label m_Level = null!;

    public SceneObject m_Label = null!;
    public Label m_CostText = null!;

    public Button m_ConfirmButton = null!;

    /// <param name="card">None for an empty place.</param>
    /// <param name="tapped">The card itself is pressed.</param>
    /// <param name="removed">The cross on it is pressed; without this there is none.</param>
    public void Show(DeckCard? card, Action? tapped = null, Action? removed = null)
    {
        m_Empty.Active = card is null;
        m_Image.Owner.Active = m_Frame.Owner.Active = m_Button.Active = card is not null;
        m_Label.Active = !string.IsNullOrEmpty(card?.Cost.Text);
        m_ConfirmButton.Owner.Active = card is not null && removed is not null;
        Get<Button>()!.Clicked = card is null ? null : tapped;
        m_ConfirmButton.Clicked = removed;
        (m_Text.Text, m_Level.Text, m_CostText.Text) = (card?.Name ?? "", card?.Level ?? "", card?.Cost.Text ?? "");
        m_Image.Sprite = card is null ? null : card.Type == CardType.Role ? CardCovers.Role(card.Key) ?? CardCovers.Portrait(card.Key) : CardCovers.Skill(card.Key);
        if (card is not null)
            m_Frame.Sprite = Rarity.FrameOf(card.Quality);
    }
}

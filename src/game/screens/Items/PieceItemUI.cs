namespace QinglanValley;

/// <summary>A piece of equipment or an orb in a list, or the place for one.</summary>
public abstract class PieceItemUI : Component, ISelectableItem
{
    /// <summary>The picture of something whose row is gone.</summary>
    private const string Broken = "broken";

    public Label m_LevelText = null!;
    public Label m_StarText = null!;
    public Label m_NullText = null!;
    public Button m_Button = null!;
    public Image m_Image = null!;
    public Image m_HighLight = null!;
    public Image m_Frame = null!;
    public SceneObject m_SelectObj = null!;

    /// <summary>Marks the piece whose details are shown.</summary>
    public void SetHighlight(bool isChosen) => m_HighLight.Owner.Active = isChosen;

    /// <summary>Ticks it, for something that is done with several.</summary>
    public void SetSelect(bool isSelect) => m_SelectObj.Active = isSelect;

    public void SetDot(bool isShow) => GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isShow);

    /// <param name="picture">Its name among the items.</param>
    /// <param name="star">Chooses the frame; a kind has neither.</param>
    protected void Show(string level, bool isEmpty, string? picture, int? star, Action? onClick)
    {
        Plate(m_LevelText, level);
        m_StarText.Text = new('★', star ?? 0);
        m_NullText.Owner.Active = isEmpty;
        m_Image.Owner.Active = !isEmpty;
        m_Image.Sprite = isEmpty ? null : World.Current.Assets.Get<Sprite>($"Assets/BuildSource/Icons_Items/{picture ?? Broken}.png");
        m_Frame.Owner.Active = star is not null;
        m_Frame.Sprite = star is { } stars ? Rarity.FrameOf(stars) : null;
        m_Button.Clicked = onClick;
    }

    /// <summary>Writes on the plate that holds a text. Without a text the plate is gone.</summary>
    protected static void Plate(Label label, string text)
    {
        label.Text = text;
        label.Transform.Parent!.Owner.Active = text.Length > 0;
    }
}

/// <summary>A piece of equipment in a list, or the place for one.</summary>
public sealed class EquipmentItemUI : PieceItemUI
{
    public Label m_EquippedHeroText = null!;

    /// <summary>What it showed last; an empty place keeps it.</summary>
    [NotAuthored]
    public EquipmentInstance? Data { get; private set; }

    /// <param name="heroInstance">Who wears it: his name stands on it.</param>
    public void BindInstance(EquipmentInstance? data, Action? onClick, HeroInstance? heroInstance = null)
    {
        Data = data ?? Data;
        Show($"{data?.Level}", data is null, data?.Data?.resourcepath, data?.Star, onClick);
        Plate(m_EquippedHeroText, data is { IsEquipped: true } ? heroInstance?.showname ?? "" : "");
    }

    /// <inheritdoc cref="PieceItemUI.SetHighlight"/>
    public void SetStatus(bool isChosen) => SetHighlight(isChosen);
}

/// <summary>An orb in a list, the place for one, or a kind of orb.</summary>
public sealed class SynchroOrbItemUI : PieceItemUI
{
    /// <summary>Whether the active formation has it; of a kind, how many the player has.</summary>
    public Label m_EquippedText = null!;

    private static GameData? Player => GameHostApiCtrl.Current?.Root;

    public void BindInstance(SynchroOrbInstance? data, Action? onClick)
    {
        Show(data is null ? "" : $"+{data.Level}", data is null, data?.Data?.resourcepath, data?.Star, onClick);
        Plate(m_EquippedText, data is not null && data == Player?.GetEquippedSynchroOrb() ? "已装备" : "");
    }

    public void BindBean(SynchroOrbBean data, Action? onClick)
    {
        Show(data.showname ?? "", isEmpty: false, data.resourcepath, star: null, onClick);
        Plate(m_EquippedText, $"{Player?.SynchroOrbs.Count(orb => orb.BeanID == data.id) ?? 0}");
    }

    /// <summary>Does what the player's click does.</summary>
    public void TriggerClickEvent() => m_Button.Click();
}

/// <summary>What screens tell about an orb.</summary>
internal static class OrbTexts
{
    /// <summary>What it does for the whole formation at its level.</summary>
    public static string Effect(SynchroOrbInstance orb) =>
        orb.MainTrigger is { } trigger ? $"{TriggerHelper.GetMainTriggerTotalEffectByLevel(trigger, orb.Level)}" : "";

    /// <summary>For the formation that carries it.</summary>
    public static string Summary(SynchroOrbInstance orb) =>
        $"<size=28>{orb.Data?.showname ?? "残破的契印"}</size> 等级：{orb.Level}\n血条加成：{orb.PlayerHpAmplify}\n{Effect(orb)}";

    /// <summary>The cards that it raises, one on each line.</summary>
    public static string AmplifiedCards(SynchroOrbInstance orb) =>
        string.Join('\n', orb.AmplifyCards.GetItems().Select(card => $"{Gamecard.GetCard(card.Key)?.showname}等级+{card.Value}"));
}

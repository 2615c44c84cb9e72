/*
 * Keeps what the player picks for a journey, up to two skills and a set of enhancements, and draws
 * the lists they are picked from. ShowRecord drives it: it sets _currentRecordKey, then calls
 * ShowCards, ShowAchievement and either ShowEnhancement or HideEnhancements. Skill picks in
 * _currentSelectCardDict outlive a change of journey as far as the new one allows them, while
 * ShowEnhancement empties the enhancement picks each time. OnPlayButtonClick hands both to the
 * logic.
 */
using QinglanValley;

namespace RV58.Roguelike;

// What goes along on a journey, and what it can bring.
public sealed partial class RecordMainPanel
{
    private const string Broken = "已损坏卡牌";

    /// <summary>The skills that the player takes along, by their places: 1 and 2.</summary>
    private readonly Dictionary<int, GamecardInstance> _currentSelectCardDict = [];

    private readonly List<RoguelikeEnhancement> _currentSelectEnhancementList = [];
    /// <summary>
    /// Points still free: GetPointsCount less the cost of what is in _currentSelectEnhancementList.
    /// The two must change together.
    /// </summary>
    private int _point;

    public RecordCardUI m_PresetCard = null!;
    public RecordCardUI m_CustomeCard1 = null!;
    public RecordCardUI m_CustomeCard2 = null!;

    /// <summary>All skills of the player, to choose one from. A click beside them closes it.</summary>
    public Button m_SelectCardSubPanel = null!;
    public Transform m_SelectCardContent = null!;
    public RecordCardUI m_CardItemPrefab = null!;

    public Transform m_EnhancementContent = null!;
    public Label m_EnhancementPoint = null!;
    public RecordEnhancementUI m_EnhancementItemPrefab = null!;

    public Transform m_AchievementContent = null!;
    public RecordAchievementUI m_AchievementItemPrefab = null!;

    /// <param name="index">1 or 2.</param>
    public void ShowCardSelect(int index, RecordBean record)
    {
        m_SelectCardSubPanel.Owner.Active = true;
        m_SelectCardContent.ClearChildren();
        m_SelectCardContent.BeginAtTop();
        // 3 - index is the other place (1 gives 2, 2 gives 1), so a skill already taken there is
        // left out and can't go along twice. The skill now in this place stays in the list.
        foreach (var card in Player.GetAllUnlockSkillGameCards().Where(card => card.Key != Broken && card.type != RoguelikeCards.Role
            && !IsForbidden(record, card.Key) && _currentSelectCardDict.GetValueOrDefault(3 - index)?.Key != card.Key))
        {
            var item = m_CardItemPrefab.Instantiate(m_SelectCardContent);
            item.Owner.Name = card.Key;
            item.Show($"{card.showname} 等级：{Player.GetSkillByKey(card.Key)?.Level}", CardCovers.Skill(card.Key));
            // The journey's own card is listed too, but under its cover and without a click
            // handler, as it goes along anyway.
            var isPreset = record.PresetKey() == card.Key;
            item.m_LockCover!.Active = isPreset;
            item.Get<Button>()!.BindButton(isPreset ? null : () => OnCardItemClick(card, index));
        }
    }

    public void OnCardItemClick(GamecardInstance gamecard, int index)
    {
        // Stored before ShowCustomCard, which reads the place back from the dictionary.
        _currentSelectCardDict[index] = gamecard;
        ShowCustomCard(index);
        HideCards();
    }

    public void ShowEnhancement()
    {
        // Picks and points are reset together, or the costs of dropped picks would stay deducted.
        _currentSelectEnhancementList.Clear();
        _point = RoguelikeLogic.GetPointsCount(_currentRecordKey);
        ShowPoints();
        m_EnhancementContent.ClearChildren();
        foreach (var enhancement in ConfigTable.Get<RecordBean>(_currentRecordKey)?.enhancements ?? [])
            m_EnhancementItemPrefab.Instantiate(m_EnhancementContent).Show(enhancement, mark => OnEnhancementItemClick(enhancement, mark));
    }

    /// <summary>Hides the enhancements, which help at the start only.</summary>
    private void HideEnhancements()
    {
        m_EnhancementContent.ClearChildren();
        m_EnhancementPoint.Text = "";
    }

    /// <summary>Chooses it, if the player can, or leaves it out again.</summary>
    /// <param name="callback">Gets whether it is chosen now.</param>
    public void OnEnhancementItemClick(RoguelikeEnhancement enhancement, Action<bool>? callback)
    {
        // Remove does two jobs: it takes out an enhancement that was chosen, and its result tells
        // which way this click goes.
        var isChosen = !_currentSelectEnhancementList.Remove(enhancement);
        // Too few points leave everything as it was, and the callback isn't called, so the item
        // keeps its look. With 5 points, a cost of 3 leaves 2; a second one of 3 is refused;
        // clicking the first again gives back 5.
        if (isChosen && _point < enhancement.cost)
            return;
        if (isChosen)
            _currentSelectEnhancementList.Add(enhancement);
        _point += isChosen ? -enhancement.cost : enhancement.cost;
        ShowPoints();
        callback?.Invoke(isChosen);
    }

    public void ShowAchievement()
    {
        m_AchievementContent.ClearChildren();
        // Reached goals are stored under journey key and goal id joined by an underscore, so goal
        // 3 of journey "a" is looked up as "a_3". The same id in two journeys doesn't clash.
        foreach (var achievement in ConfigTable.Get<RecordBean>(_currentRecordKey)?.achievements ?? [])
            m_AchievementItemPrefab.Instantiate(m_AchievementContent).Show(achievement, RoguelikeLogic.Data.Achievement.ContainsKey($"{_currentRecordKey}_{achievement.id}"));
    }

    /// <summary>
    /// Holds one card key per line and compares whole keys, so part of a key doesn't match.
    /// </summary>
    private static bool IsForbidden(RecordBean record, string key) => (record.forbiddencards ?? "").Split('\n').Contains(key);

    /// <summary>Until the player chooses, the first skills of his formation that may come along.</summary>
    private void FillPlaces(RecordBean record)
    {
        // Place 1 is filled first, so place 2 sees its card as the other one and passes over it.
        // With a formation of A, B, C and A as the journey's own card, place 1 gets B and place 2
        // gets C. A place stays empty when nothing fits.
        foreach (var index in (int[])[1, 2])
        {
            if (_currentSelectCardDict.ContainsKey(index))
                continue;
            var other = _currentSelectCardDict.GetValueOrDefault(3 - index)?.Key;
            var key = Array.Find(Player.GetDeckSkillCards(Player.SelectedTeamIndex), key => key != other && key != record.PresetKey() && !IsForbidden(record, key));
            if (key is not null && Player.GetGameCardByKey(key) is { } card)
                _currentSelectCardDict[index] = card;
        }
    }

    /// <param name="isShown">Nothing can be chosen any more on the way.</param>
    private void ShowCards(RecordBean record, bool isShown)
    {
        // Closes a list left open for another journey, whose buttons still hold that record. It
        // also binds the click that closes the list, before a place can open it.
        HideCards();
        var key = record.PresetKey();
        // The journey's own card may be a role or a skill; the name and the cover must both come
        // from the same kind.
        var isRole = BattleAssetLoader.Has<RoleAsset>(key);
        var name = isRole ? BattleAssetLoader.Get<RoleAsset>(key)!.Name : BattleAssetLoader.Get<CardAsset>(key)?.Name;
        m_PresetCard.Show($"{name}  等级：{record.PresetLevel()}", isRole ? CardCovers.Role(key) : CardCovers.Skill(key));
        // Unwelcome picks go before FillPlaces runs, because it skips a place that is taken and
        // would leave them there.
        foreach (var index in (int[])[1, 2])
        {
            // What went along on another journey may not be welcome here.
            if (_currentSelectCardDict.GetValueOrDefault(index) is { } custom && (IsForbidden(record, custom.Key) || custom.Key == key))
                _currentSelectCardDict.Remove(index);
        }
        FillPlaces(record);
        foreach (var index in (int[])[1, 2])
        {
            ShowCustomCard(index);
            // Bound anew for each record, so the list is filtered by the journey now shown. Each
            // pass has its own index, so the two handlers don't share one.
            SlotOf(index).Get<Button>()!.BindButton(() => ShowCardSelect(index, record));
        }
        // Hidden places still keep their picks in the dictionary; only the view changes.
        m_PresetCard.Owner.Active = m_CustomeCard1.Owner.Active = m_CustomeCard2.Owner.Active = isShown;
    }

    private RecordCardUI SlotOf(int index) => index == 1 ? m_CustomeCard1 : m_CustomeCard2;

    /// <summary>
    /// Draws from the dictionary alone, so call it after each change there. An empty place gets the
    /// prompt and no cover.
    /// </summary>
    private void ShowCustomCard(int index)
    {
        if (_currentSelectCardDict.GetValueOrDefault(index) is { } card)
            SlotOf(index).Show($"{card.showname}  等级：{Player.GetSkillByKey(card.Key)?.Level}", CardCovers.Skill(card.Key));
        else
            SlotOf(index).Show("自选武学", null);
    }

    private void ShowPoints() => m_EnhancementPoint.Text = $"剩余强化点数：{_point}";

    private void HideCards()
    {
        m_SelectCardSubPanel.Owner.Active = false;
        m_SelectCardSubPanel.BindButton(HideCards);
    }

    /// <summary>The journey's own card and the player's, with their levels.</summary>
    private IEnumerable<KeyValuePair<string, int>> ChosenCards(RecordBean record) =>
        [KeyValuePair.Create(record.PresetKey(), record.PresetLevel()), .. _currentSelectCardDict.OrderBy(static slot => slot.Key)
            .Select(slot => KeyValuePair.Create(slot.Value.Key, Player.GetSkillByKey(slot.Value.Key)?.Level ?? 1))];
}

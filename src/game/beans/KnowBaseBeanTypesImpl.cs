/*
 * Gives the base class the ordered list of types that table rows and their nested parts can have.
 * Rows stand beside the parts they contain, such as RecordBean and RoguelikeRoundInfo, so a new
 * nested type needs an entry as well as its row.
 */
using K7.Shared;
using K7.Shared.Bean;
using KXFrameWork.Component;
using RV58.Bean;
using RV58.Shared.Bean;

namespace KXFrameWork.ConfigTable.AppSupport;

/// <summary>All types of rows, and of what rows contain. Stored tables know them by their place: new ones come at the end.</summary>
public sealed class KnowBaseBeanTypesImpl : SimpleKnowBaseBeanTypesImpl<KnowBaseBeanTypesImpl>
{
    /// <summary>
    /// The order is part of the stored format. Counted from 0, Item is 11 and Hero is 12; taking
    /// Item out would move Hero to 11 and shift all types after it, so data stored before would be
    /// read as the wrong types.
    /// </summary>
    protected override List<Type> SharedTypes { get; } =
    [
        typeof(BattleLevelFactorBean),
        typeof(BattleRoleBean),
        typeof(BattleRoleDefineVar),
        typeof(BattleCustomDataBean),
        typeof(BattleCustomDefineVar),
        typeof(BattleSettingBean),
        typeof(BattleFieldDataBean),
        typeof(BattleCardAIScoreBean),
        typeof(CriticalCDataBean),
        typeof(Gamecard),
        typeof(GamecardUpgrade),
        typeof(Item),
        typeof(Hero),
        typeof(PrayBean),
        typeof(PlayerUpgrade),
        typeof(Skill),
        typeof(InfiniteAreaBean),
        typeof(InfiniteFloorBean),
        typeof(RoleConfig),
        typeof(RpgStoryBean),
        typeof(RpgChapterBean),
        typeof(RpgSceneBean),
        typeof(TaozhuangBean),
        typeof(EquipmentBean),
        typeof(TriggerDelegate),
        typeof(SynchroOrbBean),
        typeof(TriggerBean),
        typeof(MainTriggerLevelValue),
        typeof(ArgvArray),
        typeof(GuideBean),
        typeof(KeyValuesBean),
        typeof(Achievement),
        typeof(RoguelikeEventBean),
        typeof(RoguelikeShopBean),
        typeof(RecordBean),
        typeof(RoguelikeAchievement),
        typeof(RoguelikeEnhancement),
        typeof(RoguelikeRoundInfo),
        typeof(RoguelikeShopItemBean),
        typeof(RoguelikeTreasureBean),
        typeof(FarmFieldBean),
    ];

    /// <summary>
    /// Fixed for this list and not dependent on any setting.
    /// </summary>
    public override bool DisableBeanHotFix => true;
}

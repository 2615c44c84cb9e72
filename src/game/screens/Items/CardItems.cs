namespace QinglanValley;

/// <summary>Cards join the parts that <see cref="UITools"/> makes for all screens.</summary>
public static class CardItems
{
    private const string Template = "Items/RolePanelHeadItem";

    extension(UITools)
    {
        /// <summary>A hero or a skill for a list. It stands in the scene until it is given a parent.</summary>
        public static CardItemUINew CreateCardItem(GameCardType cardType, string cardKey, int level, Action? callback, bool showAmplifyLevel = false, Transform? parent = null)
        {
            if (cardType is not (GameCardType.HERO or GameCardType.SKILL))
                throw new ArgumentOutOfRangeException(nameof(cardType), cardType, "There are heroes and skills");
            var item = UIManager.CreatePrefabInstance<CardItemUINew>(UIManager.TemplateOf(Template), parent)!;
            if (cardType == GameCardType.HERO)
                item.BindRole(cardKey, level, callback, showAmplifyLevel);
            else
                item.BindSkill(cardKey, level, callback, showAmplifyLevel);
            return item;
        }
    }
}

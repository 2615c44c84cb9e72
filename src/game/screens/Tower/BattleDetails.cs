namespace QinglanValley;

/// <summary>What all views of a fight show alike.</summary>
internal static class BattleDetails
{
    private static readonly Color ink = Color.Parse("#4A3524"), plain = Color.Parse("#A9A598");

    public static string TitleOf(InfiniteAreaBean area, InfiniteFloorBean floor) => $"{area.ShowName}    {floor.AreaIndex}";

    /// <summary>A tap on one tells his values.</summary>
    public static void ShowEnemies(RectTransform root, RoleConfig[] enemies)
    {
        root.ClearChildren();
        foreach (var enemy in enemies)
        {
            var level = int.Parse(enemy.RoleLevel!, CultureInfo.InvariantCulture);
            var item = UITools.CreateCardItem(GameCardType.HERO, enemy.Name!, level, () => ShowValues(enemy, level), parent: root);
            item.SetOnDeck(false);
            item.SetDot(false);
            if (!item.m_Frame.Owner.Active)
            {
                // Nobody has his card, so it has no rarity.
                item.m_Frame.Owner.Active = true;
                item.m_Frame.Color = plain;
            }
        }
    }

    public static void ShowRewards(RectTransform root, string? rewards)
    {
        root.ClearChildren();
        foreach (var reward in BonusHelper.ConvertToShowInfoList(rewards))
        {
            var item = UITools.CreateBonusItem(reward, root);
            item.m_NameText.Style = item.m_NameText.Style with { Color = ink, Size = 23 };
            item.m_CountText.Style = item.m_CountText.Style with { Size = 23 };
        }
    }

    private static void ShowValues(RoleConfig enemy, int level) =>
        UITools.ShowBattleRoleInfo(BattleAssetLoader.Get<RoleAsset>(enemy.Name), level, Factor(enemy.HpLevel), Factor(enemy.DpsLevel), Factor(enemy.SpiritLevel));

    private static float Factor(string? text) => string.IsNullOrEmpty(text) ? 1 : float.Parse(text, CultureInfo.InvariantCulture);
}

/// <summary>Opponents join what <see cref="UITools"/> can explain.</summary>
public static class BattleRoleHints
{
    extension(UITools)
    {
        /// <summary>What a role can do and take; the ratios say how much stronger he is than his level.</summary>
        public static void ShowBattleRoleInfo(RoleAsset? asset, int level, float hpRatio, float dpsRatio, float spiritRatio)
        {
            if (asset is null)
                EngineConsole.Error("asset is null");
            else if (ConfigTable.Get<BattleRoleBean>(asset.Key) is not null)
                UITools.ShowHintMessage($"{asset.Name}  {level}级", CommonHelperClient.GetRoleInfo(asset, level, hpRatio, dpsRatio, spiritRatio));
        }
    }
}

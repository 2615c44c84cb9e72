namespace QinglanValley;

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

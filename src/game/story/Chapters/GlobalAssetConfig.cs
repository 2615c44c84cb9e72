/*
 * Shares one configuration asset, loaded from a fixed path on first use and kept in a static
 * field.
 */
namespace Scripts.GameMap;

/// <summary>What every map needs.</summary>
public sealed class GlobalAssetConfig : Asset
{
    public const string GLOBAL_ASSET_CONFIG_PATH = "Assets/BuildSource/Configs/GlobalAssetConfig.asset";

    private static GlobalAssetConfig? instance;

    public SceneObject? m_DefaultSceneLoader;

    public static GlobalAssetConfig? Instance
    {
        get
        {
            // Loads again once the kept asset is gone. A failed load leaves null, so the next
            // access tries and logs again.
            if (!instance.IsGone())
                return instance;
            instance = World.Current.Assets.Get<GlobalAssetConfig>(GLOBAL_ASSET_CONFIG_PATH);
            if (instance is null)
                Mini.Error("加载错误!找不到全局资产配置文件,path=" + GLOBAL_ASSET_CONFIG_PATH);
            return instance;
        }
    }
}

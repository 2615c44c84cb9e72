/*
 * Carries a display name as an asset of its own.
 */
namespace Scripts.GameMap;

public sealed class AVGStoryAsset : Asset
{
    public string ShowName = "";
}

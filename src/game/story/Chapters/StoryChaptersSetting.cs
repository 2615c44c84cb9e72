/*
 * Lists chapters in one asset; the list starts empty, not null.
 */
namespace Scripts.GameMap;

public sealed class StoryChaptersSetting : Asset
{
    public List<GameChapterAsset> Chapters = [];
}

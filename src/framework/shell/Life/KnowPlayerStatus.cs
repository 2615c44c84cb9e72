/*
 * Answers whether the game is playing by asking PlayStatusHelper each time.
 */
namespace KXFrameWork.Common;

public sealed class KnowPlayerStatus : SingletonI<KnowPlayerStatus, IKnowPlayStatus>, IKnowPlayStatus
{
    public bool Playing => PlayStatusHelper.Playing;
}

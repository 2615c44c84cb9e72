/*
 * Links the root to its chapters and reaches the current scene through the current chapter.
 */
namespace RV58.Server.Shared.RpgSystem;

public sealed class RpgStory : BaseRpgSaveablePojo<RpgRoot, RpgChapter>
{
    [SPojoIgnore] public RpgChapter? CurrentChapter => CurrentChild;
    [SPojoIgnore] public RpgScene? CurrentScene => CurrentChapter?.CurrentScene;
}

/*
 * Links a chapter to its events; the shortcuts follow Parent and CurrentChild, and give null where
 * a link is missing.
 */
namespace RV58.Server.Shared.RpgSystem;

public sealed class RpgScene : BaseRpgSaveablePojo<RpgChapter, RpgEvent>
{
    [SPojoIgnore] public RpgEvent? CurrentEvent => CurrentChild;
    [SPojoIgnore] public RpgChapter? CurrentChapter => Parent;
    [SPojoIgnore] public RpgStory? CurrentStory => Parent?.Parent;
}

/*
 * Links a story to its scenes and keeps a card bag, which is created when first read.
 */
namespace RV58.Server.Shared.RpgSystem;

public sealed class RpgChapter : BaseRpgSaveablePojo<RpgStory, RpgScene>
{
    public RpgCardBag CardsBag { get => GetPojoAutoCreate<RpgCardBag>(nameof(CardsBag)); set => SavePojo(nameof(CardsBag), value); }

    [SPojoIgnore] public RpgScene? CurrentScene => CurrentChild;
    [SPojoIgnore] public RpgStory? CurrentStory => Parent;
}

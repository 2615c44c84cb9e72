namespace RV58.Server.Shared.RpgSystem;

/// <summary>A level of the story with others below it.</summary>
public abstract class BaseRpgSaveablePojo<TParent, TChild> : BaseRpgDomainPojo where TParent : Saveable where TChild : Saveable
{
    public TParent? Parent { get => GetPojo<TParent>(nameof(Parent)); set => SavePojo(nameof(Parent), value); }
    public SaveableBeanDictionary<TChild> Children { get => GetPojoAutoCreate<SaveableBeanDictionary<TChild>>(nameof(Children)); set => SavePojo(nameof(Children), value); }

    /// <summary>The one that the player is in.</summary>
    public TChild? CurrentChild { get => GetPojo<TChild>(nameof(CurrentChild)); set => SavePojo(nameof(CurrentChild), value); }
}

namespace RV58.Server.Shared;

/// <summary>A map as the player left it.</summary>
public sealed class GameMapRecord(SPojoDomain domain) : SaveablePojo(domain)
{
    [SPojoNeedFullControlToWrite]
    public string MapKey { get => Get(nameof(MapKey), ""); set => Save(nameof(MapKey), value); }

    [SPojoNeedFullControlToWrite]
    public SaveableStrDictionary Flags { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(Flags)); set => SavePojo(nameof(Flags), value); }

    [SPojoFreeWrite]
    public SaveableBeanDictionary<SavableTransformPojo> Transforms { get => GetPojoAutoCreate<SaveableBeanDictionary<SavableTransformPojo>>(nameof(Transforms)); set => SavePojo(nameof(Transforms), value); }
}

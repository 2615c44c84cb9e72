/// <summary>Free values of a scene. Saved games know the class by this name.</summary>
public sealed class GameSceneInstance(SPojoDomain domain) : SaveablePojo(domain)
{
    public SaveableStrDictionary KeyValues { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(KeyValues)); set => SavePojo(nameof(KeyValues), value); }
}

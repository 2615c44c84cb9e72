namespace RV58.Server.Shared.RpgSystem;

/// <summary>A level of the story, with the parameters that its scripts set.</summary>
public abstract class BaseRpgDomainPojo : SaveablePojo
{
    private RpgDomainParas? paras;

    /// <summary>The key of the object's row.</summary>
    public string? Key { get => Get(nameof(Key), null); set => Save(nameof(Key), value); }
    public SaveableStrDictionary Flags { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(Flags)); set => SavePojo(nameof(Flags), value); }

    public RpgDomainParas GetDomainParas() => paras ??= new(() => Flags, "");
}

namespace KXFrameWork.SPojo.TestCase;

/// <summary>The root that demos of synchronised data begin with. It takes members that nobody knew before.</summary>
public sealed class MainPojo(SPojoDomain? domain = null) : SaveablePojoDynamic(domain)
{
    private SaveableIntDictionary? intKeyValuesCache;

    [SPojoNeedFullControlToWrite]
    public SaveableIntDictionary IntKeyValues
    {
        get => FullCoverageTestConfig.UsingCachedAttr
            ? GetPojoAutoCreateEx(nameof(IntKeyValues), ref intKeyValuesCache)
            : GetPojoAutoCreate<SaveableIntDictionary>(nameof(IntKeyValues));
        set => SetPojoAutoCreateEx(nameof(IntKeyValues), value, ref intKeyValuesCache);
    }
}

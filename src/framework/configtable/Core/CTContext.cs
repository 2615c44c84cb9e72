namespace KXFrameWork.ConfigTable;

/// <summary>What a set of tables needs besides its rows. Services are looked up at their first use, once.</summary>
public sealed class CTContext
{
    private readonly Lazy<BeanNodeMap> nodeMap;

    public CTContext(string name, IContainer c, DorrinContext mc, bool enableSubBeanIndex)
    {
        (Name, TheContainer, DorrinContext, EnableSubBeanIndex) = (name, c, mc, enableSubBeanIndex);
        nodeMap = new(() => new(c));
        PBTools = new(this);
        BeanDictContextEditor = new(c.TryResolve<IBeanDictContextEditor>);
        GenDataArgs = new(c.TryResolve<IGenDataArgs>);
        KnowCTProtobufTypes = new(c.TryResolve<IKnowCTProtobufTypes>);
        CTDataLoader = new(c.TryResolve<ICTDataLoader>);
    }

    public string Name { get; }
    public IContainer TheContainer { get; }
    public RunTimeFrozenChecker RunTimeFrozenChecker { get; } = new();

    /// <summary>Reads and writes rows as bytes.</summary>
    public CTProtoBufTools PBTools { get; }

    /// <summary>The types that the program knows by name.</summary>
    public DorrinContext DorrinContext { get; }

    /// <summary>Loads also index rows within rows.</summary>
    public bool EnableSubBeanIndex { get; }

    public Lazy<IBeanDictContextEditor?> BeanDictContextEditor { get; }
    public Lazy<IGenDataArgs?> GenDataArgs { get; }
    public Lazy<IKnowCTProtobufTypes?> KnowCTProtobufTypes { get; }
    public Lazy<ICTDataLoader?> CTDataLoader { get; }

    public BeanNodeMap TheBeanNodeMap => nodeMap.Value;

    /// <summary>Tried before the usual reader of XML rows.</summary>
    public Func<string, Type, BaseBean?>? XMLDeser { get; set; }
}

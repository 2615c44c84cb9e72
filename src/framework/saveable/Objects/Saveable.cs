namespace KXFrameWork.SPojo;

/// <summary>
/// An object whose data is kept: it holds that as attributes, by name, knows which of them changed, and belongs to a domain.
/// One thread at a time uses the objects of a domain.
/// </summary>
public abstract partial class Saveable : IDisposable
{
    public const string ATTR_NAME_ID_STR = "_id";
    public const string Type_NAME_STR = "__SPojo_Type";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("SPojo");
    private static readonly TypeToStrHelper typeNames = new();

    private SPojoDomain? domain;
    private AttrTypeTable? types;
    private AttributeStore? attributes;
    private bool disposed;

    /// <param name="domain">Null for an object that a creator puts into a domain right afterwards.</param>
    /// <param name="noPersistent">The object is temporary: it has no id and is neither saved nor submitted.</param>
    /// <param name="arrayBased">It has the attributes that its class declares, and no others.</param>
    protected Saveable(SPojoDomain? domain, bool noPersistent, bool arrayBased)
    {
        (IsNoPersistent, ArrayBased) = (noPersistent, arrayBased);
        if (domain is null && SPojoConfig.NullDomainAsShared)
            domain = SPojoDomain.Shared;
        if (domain is not null)
            Domain = domain;
    }

    public bool ArrayBased { get; }
    public bool IsNoPersistent { get; private set; }
    public bool IsIgnoreSubmit() => IsNoPersistent;

    public SPojoDomain Domain
    {
        get => domain ?? throw NoDomain();
        internal set
        {
            if (domain == value)
                return;
            if (domain is not null)
                throw new MWCodeBugException("MW程序编写错误，Domain已经设置过了");
            domain = value;
            types = value.TheTypeContext.TypesOf(GetType());
            attributes = ArrayBased ? new SlotStore(types) : new MapStore(types);
            types.Lives.AddInstance();
            if (IsNoPersistent)
                types.Lives.IgnoreSubmitCalledOne();
            OnDomainSetInner();
            // The owner will give the same id to something else, and that is not this object.
            if (!IsNoPersistent && !value.LoadOrUpdating && !value.OnlyFollows)
                value.PojoStore?.AddIf(this);
            OnSPojoReadyToUse();
        }
    }

    /// <summary>What tells the object from others of its kind, for classes that have such a text. It is not kept.</summary>
    [SPojoIgnore]
    public virtual string? PK => null;

    public SPojoDomain D => Domain;

    /// <summary>What the values are, if the object is a dictionary.</summary>
    [SPojoIgnore]
    public virtual Type? ValueTypeIfDict => null;

    internal AttrTypeTable Types => types ?? throw NoDomain();
    internal AttributeStore Attributes => attributes ?? throw NoDomain();

    /// <summary>The library's own attributes, which no caller reads or writes by name.</summary>
    public static bool IsInnerProp(string? name) =>
        name is not null && (name.StartsWith("__", StringComparison.Ordinal) || name == ATTR_NAME_ID_STR);

    public static bool IsNumberType(Type type) =>
        type == typeof(int) || type == typeof(float) || type == typeof(long) || type == typeof(double);

    /// <summary>The name by which saved texts know a type.</summary>
    public static string ToStringCached(Type type) => typeNames.ToStringCached(type);

    /// <summary>Runs when the object has its attributes and is about to be numbered.</summary>
    protected virtual void OnDomainSetInner() { }

    /// <summary>Runs at the end of the constructor of this class, before those of derived classes.</summary>
    protected virtual void OnSPojoReadyToUse() { }

    /// <summary>Runs once the object and all that it refers to are loaded, and on a child before it is first handed out.</summary>
    public virtual void InitBind() { }

    /// <summary>Runs before each load of the object, for classes that remember attributes.</summary>
    protected virtual void ClearCache() { }

    /// <summary>Makes an object of the same domain.</summary>
    public Saveable CreateInDomain(Type type) => Domain.Create(type);

    /// <inheritdoc cref="CreateInDomain(Type)"/>
    public T CreateInDomain<T>() where T : Saveable => Domain.Create<T>();

    private static AppCodeBugException NoDomain() =>
        new("上层程序BUG：SPojo需要用Create函数来创建，或者new(SPojoDomain). 不能直接new()");
}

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
    private string? saveName;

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

    // The number that both sides know the object by.

    /// <summary>The id, if it has one yet.</summary>
    public int? IdIf => (int?)Attributes[IdAttr];

    /// <summary>By which saved texts know the object. Null for a temporary one.</summary>
    [SPojoIgnore]
    public string? SaveNameG => IsNoPersistent ? null : saveName ??= SaveNameUtils.GetSaveName(Domain.TheTypeContext, GetType(), Id());

    private Attr IdAttr => new(ATTR_NAME_ID_STR, Types[0]);

    /// <summary>The number of the object in its family. Whoever asks first makes it get one.</summary>
    public int Id()
    {
        if (HasNoId())
            return 0;
        if (IdIf is { } known)
            return known;
        var id = Domain.IDStore.SafetGetNextID(GetType());
        SetId(id);
        return id;
    }

    /// <summary>Numbers this object alone, not those that it leads to.</summary>
    /// <param name="clearThenRegen">A number that it has is given up.</param>
    public void GenIdForMeOnly(bool clearThenRegen)
    {
        if (clearThenRegen)
            RenewId();
        else
            Id();
    }

    /// <summary>Gives the object a number of its own choice.</summary>
    public void TestSetId(int id) => SetId(id);

    /// <summary>Whatever was made of the id has to be made anew.</summary>
    protected void OnIdChanged() => saveName = null;

    private void SetId(int id)
    {
        if (HasNoId())
            return;
        SaveMemberToData(IdAttr, id.ToBoxG(), UpdateMode.Write);
        SetChanged(IdAttr);
        Domain.IDStore.ResetMaxID(GetType(), id);
        OnIdChanged();
    }

    /// <summary>The id that comes with saved data: it is no change, and the object can be found by it from now on.</summary>
    internal void LoadId(int id)
    {
        Attributes[IdAttr] = id.ToBoxG();
        OnIdChanged();
        Domain.PojoStore?.AddIf(this);
    }

    /// <summary>The only root has the id that the owner of the data gives it.</summary>
    internal void BeRoot()
    {
        Domain.PojoStore?.Remove(this);
        LoadId(1);
        SetChanged(IdAttr);
    }

    internal void RenewId()
    {
        Attributes[IdAttr] = null;
        Id();
    }

    /// <summary>Makes the object a temporary one, for good.</summary>
    public void NoPersistent()
    {
        if (!IsNoPersistent)
            Types.Lives.IgnoreSubmitCalledOne();
        IsNoPersistent = true;
        OnIdChanged();
        Attributes.ClearChanged();
    }

    private bool HasNoId()
    {
        if (IsNoPersistent)
            KXUtils.LogError("程序编写错误，临时SaveablePojo不可以使用__id。{0}", GetType());
        return IsNoPersistent;
    }

    // All access to attributes by name goes through here, and is checked.

    public bool NeedFullControlToWrite => Types.NeedFullControlToWrite;

    /// <summary>The attribute has a value. A name that the class lacks has none.</summary>
    public bool Has(string attr) => SafeFind(attr) is { } found && Attributes[found] is not null;

    /// <inheritdoc cref="Has"/>
    public bool HasListOrKey(string name) => Has(name);

    private Attr? SafeFind(string name) =>
        Types[name] is { } type ? new Attr(name, type) : ArrayBased ? null : new Attr(name, Types.Free);

    private Attr Find(string name) =>
        SafeFind(name) ?? throw new Exception("程序编写错误，[{0}]中没有[{1}]".f(GetType(), name));

    private object? Read(in Attr attr)
    {
        SPojoRights.CheckPrivateAndThrow(Domain, Types, attr);
        return Attributes[attr];
    }

    /// <summary>Stores a value. Marks no change: that depends on whose it is.</summary>
    /// <param name="sysInternal">The library writes on its own behalf.</param>
    /// <returns>False when a list had these items already.</returns>
    internal bool SaveMemberToData(in Attr attr, object value, UpdateMode um, bool sysInternal = false)
    {
        if (!sysInternal)
            SPojoRights.CheckFullControlAndPrivate(Domain, Types, attr, um);
        if (value is ISList list)
        {
            // Whoever holds the list of this attribute goes on holding it.
            if (um.IsUpdating() && Attributes[attr] is ISList old)
                return old.IsBindedOnMe(this)
                    ? old.ClearAndClone(list, skipOnChanged: true)
                    : throw new MWCodeBugException("!oldSL.IsBindedOnMe");
            if (list.IsFree())
                list.Bind(this, attr);
            else
                list.BindedOnMeOrThrow(this, attr.Name);
        }
        Attributes[attr] = value;
        return true;
    }

    /// <returns>False when there was no value.</returns>
    internal bool SafeRemoveAttr(in Attr attr, UpdateMode um)
    {
        SPojoRights.CheckFullControlAndPrivate(Domain, Types, attr, um);
        if (Attributes[attr] is null)
            return false;
        Attributes[attr] = null;
        return true;
    }

    /// <summary>Makes the object empty, without an id. It can be filled again.</summary>
    public void ClearToNew()
    {
        var lists = 0;
        ClearToNew(ref lists);
    }

    /// <param name="listCount">Grows by the lists that the object had.</param>
    /// <inheritdoc cref="ClearToNew()"/>
    public void ClearToNew(ref int listCount)
    {
        foreach (var (_, value) in Attributes)
            if (value is ISList)
                listCount++;
        Attributes.Clear();
        Attributes.ClearChanged();
        Attributes.ClearLastSubmitted();
        saveName = null;
    }

    public void Dispose()
    {
        var (pojos, lists) = (0, 0);
        Dispose(deep: false, ref pojos, ref lists);
        GC.SuppressFinalize(this);
    }

    /// <param name="deep">With all that it leads to.</param>
    /// <param name="saveableCount">Grows by the objects that were disposed.</param>
    /// <param name="listCount">Grows by the lists that they had.</param>
    public void Dispose(bool deep, ref int saveableCount, ref int listCount)
    {
        if (disposed)
            return;
        if (deep)
        {
            foreach (var one in FetchAllSaveables(ignoreNoPersistent: false))
                one.Dispose(deep: false, ref saveableCount, ref listCount);
            return;
        }
        disposed = true;
        saveableCount++;
        if (attributes is null)
            return;
        ClearToNew(ref listCount);
        Types.Lives.SubInstance(IsNoPersistent);
    }

    /// <summary>Disposes this object and all that it leads to, and empties the domain.</summary>
    public void Reset()
    {
        if (KXRuntimeOptions.Has("No_RuntimeDataDispose"))
        {
            Mini.Warn("RuntimeDataDispose被禁用");
            return;
        }
        Mini.Warn("RuntimeDataDisposeWholeFamily");
        Facade.DisposeWholeFamily(this);
    }
}

namespace KXFrameWork.SPojo;

/// <summary>Objects and lists by name, for the properties of derived classes.</summary>
public abstract partial class Saveable
{
    /// <summary>A default is stored when there is no value yet.</summary>
    protected virtual T? GetPojo<T>(string attrName, T? defaultValue = null) where T : Saveable =>
        GetPojoBasic(attrName, defaultValue);

    /// <summary>Makes the object when there is none yet.</summary>
    protected virtual T GetPojoAutoCreate<T>(string attrName) where T : Saveable =>
        GetPojoBasic<T>(attrName, newIfNull: true)!;

    /// <param name="pojo">Null removes the attribute.</param>
    protected void SavePojo(string attr, Saveable? pojo)
    {
        if (!Refused(attr, "程序编写错误：{0}.SavePojoBasic({1})：属性名称不能以字母_开头"))
            SavePojoInner(attr, pojo);
    }

    /// <inheritdoc cref="SavePojo"/>
    protected void SetPojo(string attr, Saveable? pojo) => SavePojo(attr, pojo);

    /// <summary>As <see cref="SavePojo"/>, for the library's own attributes too.</summary>
    private protected void SavePojoInner(string attr, Saveable? pojo)
    {
        var found = Find(attr);
        if (pojo is null)
        {
            Drop(found);
            return;
        }
        CheckDomain(pojo);
        if (Read(found) == pojo)
            return;
        Adopt(pojo);
        Put(found, pojo);
    }

    /// <summary>All reading of objects by name comes through here.</summary>
    /// <param name="newIfNull">Makes the default when none is given.</param>
    /// <param name="sysProp">The library reads an attribute of its own.</param>
    protected virtual T? GetPojoBasic<T>(string attr, T? defaultValue = null, bool newIfNull = false, bool sysProp = false)
        where T : Saveable
    {
        if (!sysProp && Refused(attr, "程序编写错误：{0}.GetPojo*<{1}>({2})：属性名称不能以字母_开头。", typeof(T)))
            return null;
        var found = Find(attr);
        if (Read(found) is { } stored)
            return (T)stored;
        if (defaultValue is null && newIfNull)
            defaultValue = CreateInDomain<T>();
        if (defaultValue is null)
            return null;
        defaultValue.InitBind();
        CheckDomain(defaultValue);
        Adopt(defaultValue);
        PutDefault(found, defaultValue);
        return defaultValue;
    }

    /// <summary>The list of objects; an empty one when there is none yet.</summary>
    protected SList<T> GetList<T>(string attr) where T : Saveable => GetListInner<T>(attr);

    /// <inheritdoc cref="GetList"/>
    protected SList<string> GetStringList(string attr) => GetListInner<string>(attr);

    /// <inheritdoc cref="GetList"/>
    protected SList<T> GetNumList<T>(string attr) where T : struct =>
        KnownNumber<T>("程序编写错误：{0}.GetNumList<{1}>({2})：不支持的类型。", attr) ? GetListInner<T>(attr) : [];

    /// <param name="list">Null removes the attribute. Any other belongs to this object from now on.</param>
    protected void SaveList<T>(string attr, SList<T>? list) where T : Saveable
    {
        list?.I.ForEach(Adopt);
        SaveListInner(attr, list);
    }

    /// <inheritdoc cref="SaveList"/>
    protected void SetList<T>(string attr, SList<T>? list) where T : Saveable => SaveList(attr, list);

    /// <inheritdoc cref="SaveList"/>
    protected void SaveStringList(string attr, SList<string>? list) => SaveListInner(attr, list);

    /// <inheritdoc cref="SaveList"/>
    protected void SetStringList(string attr, SList<string>? list) => SaveListInner(attr, list);

    /// <inheritdoc cref="SaveList"/>
    /// <returns>False when no list can have such items.</returns>
    protected bool SaveNumList<T>(string attr, SList<T>? list) where T : struct
    {
        if (!KnownNumber<T>("程序编写错误：{0}.SaveNumList<{1}>({2},{3})：不支持的类型。", attr, list))
            return false;
        SaveListInner(attr, list);
        return true;
    }

    private SList<T> GetListInner<T>(string attr)
    {
        if (Refused(attr, "程序编写错误：{0}.GetList*<{1}>({2})：属性名称不能以字母_开头", typeof(T)))
            return [];
        var found = Find(attr);
        var stored = Read(found);
        if (stored is null)
            PutDefault(found, stored = new SList<T>());
        else if (SPojoConfig.EnableGetListAsChanged)
            SetChanged(found);
        return (SList<T>)stored;
    }

    private void SaveListInner<T>(string attr, SList<T>? list)
    {
        if (Refused(attr, "程序编写错误：{0}.SaveList<{1}>({2})：属性名称不能以字母_开头", typeof(T)))
            return;
        if (list is null)
            Drop(Find(attr));
        else
            Put(Find(attr), list);
    }

    private void CheckDomain(Saveable pojo)
    {
        if (pojo.Domain != Domain)
            throw new Exception("上层程序编写错误：不同Domain的SPojo之间不可以引用");
    }

    /// <summary>What belongs to a temporary object is temporary too.</summary>
    private void Adopt(Saveable? pojo)
    {
        if (IsNoPersistent)
            pojo?.NoPersistent();
    }

    private bool KnownNumber<T>(string text, string attr, SList<T>? list = null)
    {
        if (!IsNumberType(typeof(T)))
            KXUtils.LogError(text, GetType(), typeof(T), attr, list);
        return IsNumberType(typeof(T));
    }
}

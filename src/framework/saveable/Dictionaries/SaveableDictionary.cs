namespace KXFrameWork.SPojo;

/// <summary>An object whose attributes are the entries of a dictionary. The library's own attributes are no entries.</summary>
public abstract class SaveableDictionary(SPojoDomain? domain) : Saveable(domain, noPersistent: false, arrayBased: false)
{
    [SPojoIgnore] public int Count => Keys.Count();

    public IEnumerable<string> Keys
    {
        get
        {
            foreach (var (attr, _) in Attributes)
                if (!IsInnerProp(attr.Name))
                    yield return attr.Name;
        }
    }

    public bool ContainsKey(string attr) => Has(attr);

    /// <returns>True, whether or not there was such an entry.</returns>
    public bool Remove(string key)
    {
        if (IsInnerProp(key))
            KXUtils.LogError("程序编写错误：{0}.Remove({1})：属性名称不能以字母_开头", GetType(), key);
        else
            RemoveAttr(key);
        return true;
    }
}

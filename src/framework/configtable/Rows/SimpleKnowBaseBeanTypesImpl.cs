/*
 * Answers, from one list that a subclass supplies, which row types a program has and which of them
 * are top types. Both ordered getters hand the list out without a copy, so callers must leave it
 * unchanged.
 */
using System.Xml.Serialization;

namespace KXFrameWork.Component;

/// <summary>For a program's own list of row types.</summary>
public abstract class SimpleKnowBaseBeanTypesImpl<T> : KXSingleton<T>, IKnowCTProtobufTypes, IKnowBaseBeanTopTypes
    where T : SimpleKnowBaseBeanTypesImpl<T>, new()
{
    /// <summary>One list, which never changes.</summary>
    protected abstract List<Type> SharedTypes { get; }

    public virtual bool DisableBeanHotFix => false;

    public IEnumerable<Type> GetBaseBeanAllTypesStrictlyOrdered() => SharedTypes;
    public List<Type> GetBaseBeanAllTypesStrictlyOrderedNew() => SharedTypes;

    /// <summary>
    /// A type counts only if the mark stands on the type itself and gives a name that isn't blank.
    /// </summary>
    public IEnumerable<Type> GetBaseBeanTopTypes() =>
        SharedTypes.Where(static type => type.GetAttrNoInherit<XmlTypeAttribute>() is { } mark && mark.TypeName.Visible());
}

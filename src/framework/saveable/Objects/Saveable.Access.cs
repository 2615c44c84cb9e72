namespace KXFrameWork.SPojo;

/// <summary>All access to attributes by name goes through here, and is checked.</summary>
public abstract partial class Saveable
{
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
}

/*
 * Ties the list to the one object that owns it and keeps out items of another domain. Both Bind
 * methods store the owner, one with a callback and one with the attribute to mark; ForceChanged
 * prefers the callback when there is one. Copy and SameAs work as a pair: the first takes a
 * snapshot, the second compares the items with it, by ids for objects and by values otherwise.
 */
using System.Collections;

namespace KXFrameWork.SPojo;

public sealed partial class SList<T>
{
    public bool IsFree() => host is null;
    public bool IsBindedOnMe(Saveable s) => host == s;

    public bool IsBindedOnMeOrFree(Saveable s)
    {
        CheckHost(s);
        return host is not null;
    }

    public void Bind(Saveable s, Action a)
    {
        CheckHost(s);
        // While the list is free, inserting checks no domain, so the items it already holds are
        // checked here. This comes before the assignment: if it throws, the list stays as it was.
        CheckDomain(s, items);
        (host, changed) = (s, a);
    }

    private void CheckHost(Saveable? s)
    {
        if (s is null)
            throw new MWCodeBugException("s==null");
        if (host is not null && host != s)
            throw new AppCodeBugException("SList不可以跨SPojo共享。");
    }

    /// <summary>Whether the list is the one that the object has now, not one that it had.</summary>
    internal bool IsKeptBy(Saveable s) => host == s && changed is null && s.Attributes[hostAttr] == this;

    public void BindedOnMeOrThrow(Saveable s, string attr)
    {
        if (host is null)
            throw new MWCodeBugException("SList没有设置OnChangedSet [" + attr + "]");
        if (host != s)
            throw new AppCodeBugException("SList不可以跨SPojo共享。[" + attr + "]");
    }

    void ISList.Bind(Saveable s, in Attr attr)
    {
        if (host is not null)
            BindedOnMeOrThrow(s, attr.Name);
        CheckDomain(s, items);
        (host, hostAttr) = (s, attr);
    }

    bool ISList.ClearAndClone(ISList source, bool skipOnChanged) => ClearAndClone(((SList<T>)source).items, skipOnChanged);

    private static void CheckDomain(Saveable host, T item)
    {
        if (item is Saveable pojo && pojo.Domain != host.Domain)
            throw new AppCodeBugException("上层程序编写错误：不同Domain的SPojo之间不可以引用");
    }

    private static IList<T> CheckDomain(Saveable host, IList<T> collection)
    {
        // A value type can't be a Saveable, so a list of numbers is spared the loop and the
        // boxing.
        if (!typeof(T).IsValueType)
            foreach (var item in collection)
                CheckDomain(host, item);
        return collection;
    }

    // An object is known to the other side by its id.
    IList ISList.Copy() => items is IEnumerable<Saveable?> children ? SavedText.IdsOf(children) : items.CloneToList()!;

    bool ISList.SameAs(object? copy) =>
        items is IEnumerable<Saveable?> children
            ? SavedText.IdsOf(children).EqualsG(copy as List<int>)
            : items.EqualsG(copy as List<T>);
}

using System.Collections;

namespace KXFrameWork.SPojo;

public sealed partial class SList<T>
{
    public bool IsFree() => host is null;
    public bool IsBindedOnMe(Saveable s) => host == s;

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
        (host, hostAttr) = (s, attr);
    }

    bool ISList.ClearAndClone(ISList source, bool skipOnChanged) => ClearAndClone(((SList<T>)source).items, skipOnChanged);

    // An object is known to the other side by its id.
    IList ISList.Copy() => items is IEnumerable<Saveable?> children ? SavedText.IdsOf(children) : items.CloneToList()!;

    bool ISList.SameAs(object? copy) =>
        items is IEnumerable<Saveable?> children
            ? SavedText.IdsOf(children).EqualsG(copy as List<int>)
            : items.EqualsG(copy as List<T>);
}

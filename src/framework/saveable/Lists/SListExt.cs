namespace KXFrameWork.SPojo;

public static class SListExt
{
    /// <summary>Adds the items and returns the list.</summary>
    public static SList<T> AddG<T>(this SList<T> list, params IEnumerable<T> t)
    {
        list.AddRange(t);
        return list;
    }

    /// <summary>A new list that belongs to nobody.</summary>
    public static SList<T> ToSList<T>(this IEnumerable<T> en) => new(en);

    /// <inheritdoc cref="ToSList"/>
    public static SList<T>? CloneToSList<T>(this IList<T>? alist) => alist is null ? null : new(alist);
}

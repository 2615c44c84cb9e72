/*
 * Makes KXVT values of one to five items. The compiler infers the type arguments of a method but
 * not those of a constructor, so callers can write KXVT.Create(1, "a") instead of new KXVT<int,
 * string>(1, "a").
 */
namespace MLib;

/// <summary>Values kept together as a plain value with fields.</summary>
public static class KXVT
{
    public static KXVT<T1> Create<T1>(T1 item1) => new(item1);
    public static KXVT<T1, T2> Create<T1, T2>(T1 item1, T2 item2) => new(item1, item2);
    public static KXVT<T1, T2, T3> Create<T1, T2, T3>(T1 item1, T2 item2, T3 item3) => new(item1, item2, item3);

    public static KXVT<T1, T2, T3, T4> Create<T1, T2, T3, T4>(T1 item1, T2 item2, T3 item3, T4 item4) =>
        new(item1, item2, item3, item4);

    public static KXVT<T1, T2, T3, T4, T5> Create<T1, T2, T3, T4, T5>(T1 item1, T2 item2, T3 item3, T4 item4, T5 item5) =>
        new(item1, item2, item3, item4, item5);
}

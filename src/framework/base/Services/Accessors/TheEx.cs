namespace KXFrameWork.Common;

/// <summary>Short for <see cref="SingletonAutoReResolveWhenPlay{TI}"/>.</summary>
public static class TheEx<TI> where TI : class
{
    public static TI? I => SingletonAutoReResolveWhenPlay<TI>.I;
}

namespace MLib;

public class KXPool<T> : KXPool1<T> where T : class, new()
{
    public KXPool(string owner, int initCap, int maxCap, IKXCounter? counter = null)
        : base(owner, initCap, maxCap, New<T>.Make, null, counter) { }

    /// <param name="beforeReturn">Sees every object that is given back, also when the pool is full.</param>
    public KXPool(string owner, int initCap, int maxCap, Action<T> beforeReturn, IKXCounter? counter = null)
        : base(owner, initCap, maxCap, New<T>.Make, value => beforeReturn((value as T)!), counter) { }

    public KXPool(string owner, int preCreate, int initCap, int maxCap, Action<T> beforeReturn, IKXCounter? counter = null)
        : this(owner, initCap, maxCap, beforeReturn, counter) => PreCreate(preCreate);
}

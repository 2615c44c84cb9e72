namespace KXProtoBuf;

/// <summary>Accessors of one type, for which the build writes none.</summary>
public abstract class AbstractKXBoostHelper<T> : IKXBoostHelper where T : class
{
    /// <summary>What the accessors are for, while they are registered.</summary>
    protected Booster Booster { get; private set; } = null!;

    public virtual void Do(Booster booster)
    {
        Booster = booster;
        DoInner();
    }

    /// <summary>Registers them, with the methods below.</summary>
    protected abstract void DoInner();

    protected void Register(Func<T> fac, Func<int, List<T>> listFac)
    {
        Booster.RegisterNew(typeof(T), _ => fac());
        Booster.RegisterListNew(typeof(List<T>), count => listFac(count));
    }

    protected void Register(string name, Action<T, string?> setter) => Set(name, (target, value) => setter(target, (string?)value));

    protected void Register(string name, Action<T, int> setter) =>
        Set(name, (target, value) => setter(target, KXBoxedInt.SmartCastAndReturn(value!)));

    protected void Register(string name, Action<T, bool> setter) =>
        Set(name, (target, value) => setter(target, value is KXBoxedInt box ? box.CastAndReturn_bool() : (bool)value!));

    protected void RegisterList<TItem>(string name, Action<T, List<TItem>?> setter) =>
        Set(name, (target, value) => setter(target, value as List<TItem>));

    private void Set(string name, Action<T, object?> setter) =>
        Booster.RegisterSet(typeof(T), name, (target, value) => setter((T)target, value));
}

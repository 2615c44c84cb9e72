namespace KXFrameWork.Common;

/// <summary>Makes its value at the first read. When that fails it is logged, and the value is null from then on.</summary>
public sealed class KXLazy<TA, T>(TA arg, Func<TA, T?>? factory) where T : class
{
    private readonly object lockObj = new();
    private volatile bool inited;
    private T? value;

    public T? Value
    {
        get
        {
            if (!inited)
                TryInit();
            return value;
        }
    }

    private void TryInit()
    {
        lock (lockObj)
        {
            if (inited)
                return;
            try
            {
                value = factory?.Invoke(arg);
            }
            catch (Exception e)
            {
                Mini.Error(e, "KXLazy<{0}>创建失败", typeof(T));
            }
            inited = true;
        }
    }
}

/// <inheritdoc cref="KXLazy{TA, T}"/>
public sealed class KXLazy<T>(Func<T?>? factory) where T : class
{
    private readonly KXLazy<Func<T?>?, T> inner = new(factory, static make => make?.Invoke());

    public T? Value => inner.Value;
}

/// <summary>Makes its value at the first read; until then its factory can be replaced.</summary>
public sealed class KXLazyA<T> where T : class
{
    private readonly object syncObj = new();
    private readonly Lazy<T?> value;
    private Func<T?>? factory;

    public KXLazyA() => value = new(() =>
    {
        lock (syncObj)
            return factory?.Invoke();
    });

    public T? I => value.Value;

    public Func<T?>? Factory
    {
        get => factory;
        set
        {
            lock (syncObj)
            {
                Mini.ThrowIfTrue(this.value.IsValueCreated, "I已经使用，无法再次修改Factory");
                factory = value;
            }
        }
    }
}

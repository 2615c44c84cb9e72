namespace KXFrameWork.Common;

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

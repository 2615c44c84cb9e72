namespace MLib;

/// <summary>A <see cref="SimpleObjectPool{T}"/> that makes its objects as <see cref="Factory{T}"/> says.</summary>
public class EasyObjectPool<T> : SimpleObjectPool<T> where T : new()
{
    public EasyObjectPool(int maxCount, Action<T> resetAction) : base(maxCount, Factory<T>.I, resetAction) { }

    public EasyObjectPool(int preCreateCount, int maxCount, Action<T> resetAction)
        : base(preCreateCount, maxCount, Factory<T>.I, resetAction) { }
}

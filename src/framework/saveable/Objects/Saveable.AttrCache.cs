namespace KXFrameWork.SPojo;

public abstract partial class Saveable
{
    /// <summary>An attribute's value in a field of its object.</summary>
    public struct AttrCache<T>
    {
        public T Value { get; private set; }
        public bool HasValue { get; private set; }

        internal readonly bool Valid => HasValue && !SPojoConfig.DisableCache;

        public T Set(T v)
        {
            (Value, HasValue) = (v, true);
            return v;
        }
    }
}

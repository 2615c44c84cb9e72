using System.Diagnostics.CodeAnalysis;

namespace KXFrameWork.SPojo;

// As AttrCache, for classes that have such fields from earlier on.
public abstract partial class SaveablePojo
{
    protected int GetEx(string name, ref IntCache cache, int defaultValue = 0) =>
        cache.HasValue && !SPojoConfig.DisableCache ? cache.Value : cache.Set(Get(name, defaultValue));

    protected void SetEx(string name, int value, ref IntCache cache)
    {
        Save(name, value);
        cache.Set(value);
    }

    [return: NotNullIfNotNull(nameof(defaultValue))]
    protected string? GetEx(string name, ref StringCache cache, string? defaultValue) =>
        cache.HasValue && !SPojoConfig.DisableCache ? cache.Value : cache.Set(Get(name, defaultValue));

    protected void SetEx(string name, string? value, ref StringCache cache)
    {
        Save(name, value);
        cache.Set(value);
    }

    public struct IntCache
    {
        public int Value { get; private set; }
        public bool HasValue { get; private set; }

        public int Set(int v)
        {
            (Value, HasValue) = (v, true);
            return v;
        }
    }

    public struct StringCache
    {
        public string? Value { get; private set; }
        public bool HasValue { get; private set; }

        public string? Set(string? v)
        {
            (Value, HasValue) = (v, true);
            return v;
        }
    }
}

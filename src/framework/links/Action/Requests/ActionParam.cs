namespace KXFrameWork.Scut;

/// <summary>What a request says: values by name, or a single one without a name.</summary>
public sealed class ActionParam
{
    private readonly Dictionary<string, object?>? _param;
    private object? _value;

    public ActionParam() => _param = new(StringComparer.OrdinalIgnoreCase);

    public ActionParam(Dictionary<string, string> values) : this()
    {
        foreach (var (key, value) in values)
            _param![key] = value;
    }

    /// <summary>Names mean nothing to it.</summary>
    public ActionParam(object? value) => SetValue(value);

    public static ActionParam Empty { get; } = new();

    public bool HasValue { get; private set; }

    public object? this[string key]
    {
        get => _param?.GetValueOrDefault(key);
        set
        {
            if (_param is not null)
                _param[key] = value;
        }
    }

    public static ActionParam Create(string key, object? v) => new() { [key] = v };

    public bool Contains(string key) => _param?.ContainsKey(key) == true;

    /// <summary>Until the function has seen enough.</summary>
    public void Foreach(Func<string, object?, bool> func)
    {
        foreach (var (key, value) in ToArray())
            if (!func(key, value))
                return;
    }

    public KeyValuePair<string, object?>[] ToArray() => [.. _param ?? []];

    public T? Get<T>(string name) => (T?)this[name];
    public T? GetValue<T>() => (T?)_value;
    public void SetValue(object? value) => (_value, HasValue) = (value, true);
}

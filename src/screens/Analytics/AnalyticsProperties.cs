namespace QinglanValley;

/// <summary>What an event tells, for callers that learn it piece by piece. Each key once.</summary>
public sealed class AnalyticsProperties
{
    public Dictionary<string, object?>? Properties;

    public AnalyticsProperties(Dictionary<string, object?>? properties) => Properties = properties;

    public AnalyticsProperties(string key, object? value) => Add(key, value);

    public void Add(string key, object? value) => (Properties ??= []).Add(key, value);

    public void Add(IReadOnlyDictionary<string, object?> properties)
    {
        foreach (var (key, value) in properties)
            Add(key, value);
    }
}

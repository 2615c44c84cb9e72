/*
 * Reads the argument called Key from the scope of the running function and converts it to what
 * Type says.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>An argument that a function graph takes.</summary>
public sealed class FunctionPort
{
    public ScopeValueType Type;
    public string Key = "";

    /// <summary>What the caller passed; null when he didn't.</summary>
    public object? GetValue()
    {
        if (GameChapterConfig.Instance.GetCurrentScopeValues() is not { } scope || !scope.TryGetValue(Key, out var value))
            return null;
        // Type decides, not the stored value. A binding read as Flag becomes null. The text "1.5"
        // gives 1.5 under Float whatever the machine's culture, but throws a FormatException under
        // Int.
        return Type switch
        {
            ScopeValueType.Key => value as BindingOption,
            ScopeValueType.Flag => value as FlagOption,
            ScopeValueType.Int => int.Parse(value as string ?? "", CultureInfo.InvariantCulture),
            ScopeValueType.Float => float.Parse(value as string ?? "", CultureInfo.InvariantCulture),
            _ => value as string ?? "",
        };
    }
}

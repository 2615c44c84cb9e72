namespace K7.GameMap;

/// <summary>Turns what scripts give into what the game asks for.</summary>
internal static class HostValues
{
    /// <param name="strain">0 when it is just that, more when it had to be bent.</param>
    public static bool TryConvert(object? value, Type type, out object? converted, out int strain)
    {
        (converted, strain) = (value, 0);
        if (type.IsByRef || type.IsPointer || type.IsByRefLike)
            return false;
        var plain = Nullable.GetUnderlyingType(type) ?? type;
        if (value is null)
            return !type.IsValueType || plain != type;
        if (plain.IsInstanceOfType(value))
        {
            strain = plain == typeof(object) ? 1 : 0;
            return true;
        }
        converted = value switch
        {
            LuaFunction function when plain.IsSubclassOf(typeof(Delegate)) => function.As(plain),
            string name when plain.IsEnum => Enum.TryParse(plain, name, out var named) ? named : null,
            string { Length: 1 } letter when plain == typeof(char) => letter[0],
            long number when plain.IsEnum => Enum.ToObject(plain, number),
            long or double when plain == typeof(string) => Convert.ToString(value, CultureInfo.InvariantCulture),
            long or double when plain.IsPrimitive && plain != typeof(bool) && plain != typeof(char) || plain == typeof(decimal) => Number(value, plain),
            _ => null,
        };
        strain = converted is string ? 3 : value is long == plain is { IsPrimitive: true } && plain != typeof(double) && plain != typeof(float) ? 1 : 2;
        return converted is not null;
    }

    public static string Name(object? value) => value switch
    {
        null => "nil",
        Type bridge => bridge.Name,
        _ => value.GetType().Name,
    };

    /// <summary>Null when it doesn't fit.</summary>
    private static object? Number(object value, Type type)
    {
        if (value is double fraction && type != typeof(double) && type != typeof(float) && type != typeof(decimal) && fraction != Math.Floor(fraction))
            return null;
        try
        {
            return Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
        }
        catch (OverflowException)
        {
            return null;
        }
    }
}

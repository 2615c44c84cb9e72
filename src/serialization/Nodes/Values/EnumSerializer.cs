namespace KXProtoBuf;

public static class EnumSerializer
{
    /// <param name="map">Null when the members' own numbers are written, as for flags.</param>
    public static IProtoSerializer Create(Type enumType, EnumPair[]? map)
    {
        ArgumentNullException.ThrowIfNull(enumType);
        if (map is not null)
            Check(map);
        return (IProtoSerializer)Activator.CreateInstance(typeof(EnumSerializer<>).MakeGenericType(enumType), [map])!;
    }

    private static void Check(EnumPair[] map)
    {
        for (var i = 1; i < map.Length; i++)
            foreach (ref readonly var earlier in map.AsSpan(0, i))
            {
                var sameWire = map[i].WireValue == earlier.WireValue;
                var sameRaw = map[i].RawValue.Equals(earlier.RawValue);
                if (sameWire && !sameRaw)
                    throw new ProtoException($"Multiple enums with wire-value {map[i].WireValue}");
                if (sameRaw && !sameWire)
                    throw new ProtoException($"Multiple enums with deserialized-value {map[i].RawValue}");
            }
    }
}

namespace Serialization.Messages;

/// <summary>Members that generated code has to step around, or to spell with care.</summary>
[ProtoContract]
public class Odd
{
    [ProtoMember(1)] public int @event;
    [ProtoMember(2)] public Frozen Frozen;
    [ProtoMember(3)] public int InitOnly { get; init; }
    [ProtoMember(4)] public string? PrivatelySet { get; private set; }
    [ProtoMember(5)] public Dictionary<string, Nest.Egg>? Nested;
    [ProtoMember(6)] public Odd? Inner;
    [ProtoMember(7)] public List<Odd>? Inners;

    public static class Nest
    {
        [ProtoContract]
        public sealed class Egg
        {
            [ProtoMember(1)] public Weather Weather;
        }
    }
}

/// <summary>Can't be filled member by member.</summary>
[ProtoContract]
public struct Frozen
{
    [ProtoMember(1)] public int Degrees { get; init; }
}

[ProtoContract]
public sealed class Demanding
{
    [ProtoMember(1)] public required string Name;
}

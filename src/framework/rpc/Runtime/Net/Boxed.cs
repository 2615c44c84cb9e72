using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

/// <summary>Stands for the types below where a type has to name its library.</summary>
public sealed class Boxed;

/// <summary>A value as a message, or as something that several can change.</summary>
[ProtoContract]
public sealed class Boxed<T1>
{
    public Boxed() { }

    public Boxed(T1? value) => Value = value;

    [ProtoMember(1)] public T1? Value { get; set; }
}

/// <summary>Two values as one result.</summary>
[ProtoContract]
public sealed class Boxed<T1, T2>
{
    public Boxed() { }

    public Boxed(T1? value1, T2? value2) => (Value1, Value2) = (value1, value2);

    [ProtoMember(1)] public T1? Value1 { get; set; }
    [ProtoMember(2)] public T2? Value2 { get; set; }

    public string ToStringG() => "{0}, {1}".f(Value1, Value2);
}

/// <summary>Three values as one result.</summary>
[ProtoContract]
public sealed class Boxed<T1, T2, T3>
{
    [ProtoMember(1)] public T1? Value1 { get; set; }
    [ProtoMember(2)] public T2? Value2 { get; set; }
    [ProtoMember(3)] public T3? Value3 { get; set; }
}

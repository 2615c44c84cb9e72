using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace KXProtoBuf;

public static class MemberDecorator
{
    /// <param name="forType">The message type, which may have inherited the member.</param>
    /// <param name="tail">Reads and writes the member's value.</param>
    public static ProtoDecoratorBase Create(RuntimeTypeModel model, Type forType, MemberInfo member, IProtoSerializer tail) =>
        member is FieldInfo field
            ? Node.Create(typeof(FieldDecorator<>), [field.FieldType], model, forType, field, tail)
            : Node.Create(typeof(PropertyDecorator<>), [((PropertyInfo)member).PropertyType], model, forType, member, tail);

    /// <summary>Whether something new can be stored in the member.</summary>
    public static bool CanWrite(MemberInfo member)
    {
        ArgumentNullException.ThrowIfNull(member);
        return member is FieldInfo || member is PropertyInfo property && GetSetMethod(property) is not null;
    }

    /// <summary>A method Set and the property's name comes before the property's own setter, which needn't be public.</summary>
    internal static MethodInfo? GetSetMethod(PropertyInfo property)
    {
        var shadow = property.ReflectedType!.GetMethod("Set" + property.Name, [property.PropertyType]);
        return shadow is { IsStatic: false } && shadow.ReturnType == typeof(void) ? shadow : property.GetSetMethod(nonPublic: true);
    }
}

/// <summary>
/// Takes a member's value out of the object and stores what was read, with the <see cref="Booster"/>'s functions if it
/// has them.
/// </summary>
public abstract class MemberDecorator<T> : ProtoDecoratorBase, IHasSimpleInfo, IBoostedMember where T : notnull
{
    private readonly MemberAccess<T> access;
    private readonly Action<object, object?>? setter;
    private readonly Func<object, bool, object?>? getter;
    private readonly TypedNode<T> node;
    private readonly bool isStoring;
    private readonly bool isInStruct;

    private protected MemberDecorator(
        RuntimeTypeModel model, Type forType, MemberInfo member, IProtoSerializer tail, MemberAccess<T> access, bool isStoring)
        : base(tail)
    {
        ExpectedType = forType;
        this.access = access;
        this.isStoring = isStoring;
        isInStruct = member.DeclaringType!.IsValueType;
        node = new(tail);
        // Generated code reads numbers and texts as they usually are.
        DirectName = node.IsUsual || !typeof(T).IsPrimitive && typeof(T) != typeof(string) ? member.Name : null;
        model.Booster.TryGetSetter(forType, member.Name, out setter);
        model.Booster.TryGetGetter(forType, member.Name, out getter);
    }

    public override Type ExpectedType { get; }
    public override bool RequiresOldValue => true;
    public override bool ReturnsValue => false;
    public abstract string SimpleInfo { get; }

    public string? DirectName { get; }

    public ReadOnlySpan<WireType> DirectWireTypes =>
        typeof(T) == typeof(string) ? [WireType.String]
        : typeof(T) == typeof(float) ? [WireType.Fixed32]
        : typeof(T) == typeof(double) ? [WireType.Fixed64]
        : typeof(T).IsPrimitive ? [WireType.Variant]
        : [WireType.Variant, WireType.Fixed64, WireType.String, WireType.StartGroup, WireType.Fixed32];

    public bool WorksInBox => HasSetter && (HasGetter || !Tail.RequiresOldValue);
    protected bool HasSetter => setter is not null;
    protected bool HasGetter => getter is not null;

    public sealed override void Write(object value, ProtoWriter writer)
    {
        if (access.Get(value) is { } current)
            node.Write(current, writer);
    }

    public sealed override object? Read(object? value, ProtoReader reader)
    {
        var owner = value!;
        // Setters and getters of a struct's members take a pooled box only.
        var isReachable = !isInStruct || owner is IKXBoxed;
        var isBoosted = isReachable && setter is not null && MWPBConfig.EnableSetBoost;
        if (!node.IsPlain || isBoosted && typeof(T).IsValueType)
            ReadBoxed(owner, isReachable, isBoosted, reader);
        else if (isBoosted)
            setter!(owner, node.Read(default, reader));
        else
            Store(owner, node.Read(default, reader)!, reader);
        return null;
    }

    /// <summary>Reads a value for generated code, which stores it.</summary>
    /// <returns>False when <paramref name="current"/> was changed in place.</returns>
    internal bool TryRead(T? current, ProtoReader reader, [NotNullWhen(true)] out T? value)
    {
        if (node.IsPlain)
        {
            value = node.Read(default, reader)!;
            return true;
        }
        var read = reader.ReadOrdinary(Tail, current);
        value = read is null ? default : (T)read;
        return read is not null && isStoring;
    }

    /// <summary>The watch for storing without a setter.</summary>
    protected abstract ref KXStopWatch GetWatch(RunStatus status);

    private void ReadBoxed(object owner, bool isReachable, bool isBoosted, ProtoReader reader)
    {
        var current = !Tail.RequiresOldValue ? null
            : isReachable && getter is not null && MWPBConfig.EnableGetBoost ? getter(owner, isBoosted && Tail.IsKXBoxedProducer)
            : GetByReflection(owner, reader);
        reader.ContainerKXBoxConsumerStack.Push(isBoosted);
        var read = node.ReadBoxed(current, reader);
        reader.ContainerKXBoxConsumerStack.Pop();
        if (read is null || !isStoring)
            return;
        if (isBoosted)
            setter!(owner, read);
        else
            Store(owner, (T)read, reader);
    }

    private object? GetByReflection(object owner, ProtoReader reader)
    {
        (isInStruct ? ref reader.RunStatus.OldGetStructCount : ref reader.RunStatus.OldGetOtherCount)++;
        return access.Get(owner);
    }

    private void Store(object owner, T value, ProtoReader reader)
    {
        (isInStruct ? ref reader.RunStatus.OldSetStructCount : ref reader.RunStatus.OldSetOtherCount)++;
        if (!reader.RunStatus.EnableSW)
        {
            access.Set(owner, value);
            return;
        }
        ref var watch = ref GetWatch(reader.RunStatus);
        watch.Start();
        access.Set(owner, value);
        watch.Stop();
    }
}

public sealed class FieldDecorator<T>(RuntimeTypeModel model, Type forType, FieldInfo member, IProtoSerializer tail)
    : MemberDecorator<T>(model, forType, member, tail, new(member), isStoring: true) where T : notnull
{
    public override string SimpleInfo => $"FieldDecorator '{member.Name}' 速读{(HasGetter ? "√" : "×")} 速写{(HasSetter ? "√" : "×")}";

    protected override ref KXStopWatch GetWatch(RunStatus status) => ref status.FieldSetValueSW;
}

public sealed class PropertyDecorator<T>(RuntimeTypeModel model, Type forType, PropertyInfo member, IProtoSerializer tail)
    : MemberDecorator<T>(
        model, forType, member, tail, new(member, MemberDecorator.GetSetMethod(member)), Check(member, tail))
    where T : notnull
{
    public override string SimpleInfo => $"PropertyDecorator '{member.Name}'";

    protected override ref KXStopWatch GetWatch(RunStatus status) => ref status.PropSetValueSW;

    /// <returns>Whether what was read has to be stored. It needn't be if reading changes what is there.</returns>
    private static bool Check(PropertyInfo property, IProtoSerializer tail)
    {
        if (property.GetGetMethod(nonPublic: true) is null)
            throw new InvalidOperationException($"{property.DeclaringType}.{property.Name}没有get");
        var isStoring = tail.ReturnsValue && MemberDecorator.CanWrite(property);
        if (!isStoring && (!tail.RequiresOldValue || tail.IsExpectedValueType))
            throw new InvalidOperationException($"{property.DeclaringType}.{property.Name}没有set");
        return isStoring;
    }
}

internal interface IBoostedMember
{
    /// <summary>The <see cref="Booster"/> has all that is needed to read the member of a struct in a pooled box.</summary>
    bool WorksInBox { get; }

    /// <summary>The member's name, if a <see cref="DirectReader"/> can read it.</summary>
    string? DirectName { get; }

    /// <summary>How values come that it can read.</summary>
    ReadOnlySpan<WireType> DirectWireTypes { get; }
}

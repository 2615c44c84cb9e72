using System.Reflection;

namespace KXProtoBuf;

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

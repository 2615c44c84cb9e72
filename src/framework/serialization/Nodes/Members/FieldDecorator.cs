using System.Reflection;

namespace KXProtoBuf;

public sealed class FieldDecorator<T>(RuntimeTypeModel model, Type forType, FieldInfo member, IProtoSerializer tail)
    : MemberDecorator<T>(model, forType, member, tail, new(member), isStoring: true) where T : notnull
{
    public override string SimpleInfo => $"FieldDecorator '{member.Name}' 速读{(HasGetter ? "√" : "×")} 速写{(HasSetter ? "√" : "×")}";

    protected override ref KXStopWatch GetWatch(RunStatus status) => ref status.FieldSetValueSW;
}

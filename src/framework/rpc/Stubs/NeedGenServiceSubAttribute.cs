namespace KXFrameWork.Rpc;

/// <summary>Names the <see cref="IHasGenServiceStubList"/> of a library for whose services calls are generated.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class NeedGenServiceSubAttribute(Type initType) : Attribute
{
    public Type InitType => initType;
}

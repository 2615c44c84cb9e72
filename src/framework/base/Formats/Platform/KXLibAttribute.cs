namespace KXFrameWork.Common;

/// <summary>Marks the assemblies of the framework.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXLibAttribute(bool PrefreShared) : Attribute
{
    public bool PrefreShared { get; } = PrefreShared;
}

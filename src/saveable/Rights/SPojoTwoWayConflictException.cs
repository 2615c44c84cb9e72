namespace KXFrameWork.SPojo;

/// <summary>Both sides changed an attribute at the same time.</summary>
public sealed class SPojoTwoWayConflictException(Type type, string attr)
    : Exception("上层程序编写错误：[" + type.GetSourceName() + "." + attr + "]写冲突");

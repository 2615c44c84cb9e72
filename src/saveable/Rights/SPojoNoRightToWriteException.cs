namespace KXFrameWork.SPojo;

/// <summary>Only the owner of the data may write this attribute.</summary>
public sealed class SPojoNoRightToWriteException(Type type, string attr)
    : Exception("上层程序编写错误：没有写权限：[" + type.GetSourceName() + "." + attr + "]");

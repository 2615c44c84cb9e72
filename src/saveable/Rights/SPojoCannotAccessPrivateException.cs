namespace KXFrameWork.SPojo;

/// <summary>A side that doesn't own the data asked for a private attribute.</summary>
public sealed class SPojoCannotAccessPrivateException(Type type, string attr)
    : Exception("上层程序编写错误：没有权限访问Private属性：[" + type.GetSourceName() + "." + attr + "]");

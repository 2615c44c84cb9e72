namespace KXFrameWork.XLS2XML;

/// <summary>An element of a reg file makes no sense.</summary>
public sealed class RegInvalidException(string regFile, string element, string attribute, string value, string reason)
    : BeanLoaderException(regFile, $"属性不合规：<{element} {attribute}={value}> : {reason}");

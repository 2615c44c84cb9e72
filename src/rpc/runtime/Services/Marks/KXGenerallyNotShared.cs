namespace KXFrameWork.Common;

/// <summary>Plug-ins get a copy of this library of their own.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class KXGenerallyNotShared : Attribute;

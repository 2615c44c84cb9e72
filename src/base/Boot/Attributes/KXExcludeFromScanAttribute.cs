namespace KXFrameWork.Common;

/// <summary>Keeps a class that boots out of the scan: somebody names it.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KXExcludeFromScanAttribute : Attribute;

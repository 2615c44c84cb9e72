namespace KXFrameWork.Common;

/// <summary>An action for players who have logged in.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KXActionNeedAuthAttribute : Attribute;

namespace KXFrameWork.Common;

/// <summary>Calls need no order, whatever the class says.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public sealed class KXSNoQueue() : KXSQueuedAttribute(0);

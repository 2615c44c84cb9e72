namespace K7.ServerAPI;

/// <summary>The call waits for no other.</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class FlyingAttribute : Attribute;

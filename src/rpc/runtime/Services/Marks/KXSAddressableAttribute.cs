namespace KXFrameWork.Common;

/// <summary>A service method, called by an address of its choice.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class KXSAddressableAttribute(string? address) : Attribute
{
    public string? Address => address;
}

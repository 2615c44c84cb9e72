namespace KXFrameWork.Common;

/// <summary>A class that boots, with its methods that are marked <see cref="KXAutoInvokeMethodAttribute"/>.</summary>
/// <param name="order">Smaller runs first.</param>
/// <param name="name">Says in logs what it is for.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KXInitOnBootAttribute(int order, string name = "") : Attribute
{
    public const int SYS_DEFAULT_ORDER = 256;
    public const int APP_DEFAULT_ORDER = 1024;

    public int Order => order;
    public string Name => name;
}

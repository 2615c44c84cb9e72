namespace KXFrameWork.Common;

public static class ContainerDebug
{
    /// <summary>Gets a line for each service that is registered.</summary>
    public static Action<string>? DebugOutputAction { get; set; }

    internal static void Registering(Type type, string? name) => DebugOutputAction?.Invoke("注册 {0}{1}".f(
        type.ToString().Replace("KXFrameWork.Interface.IOC", "*", StringComparison.Ordinal), name is null ? "" : " #" + name));
}

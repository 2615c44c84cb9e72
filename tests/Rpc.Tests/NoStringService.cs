using System.Runtime.CompilerServices;

namespace Rpc.Tests;

/// <summary>Tests that link the library send nothing to a string service, whichever is configured.</summary>
internal static class NoStringService
{
    [ModuleInitializer]
    internal static void Use()
    {
        RpcStringServiceConfig.DisableUpDown();
        RpcStringService.Setup(new Dictionary<int, string>());
    }
}

using System.Runtime.CompilerServices;

namespace Rpc.Tests;

/// <summary>
/// What a program with calls has around it, before the first test: a type that was asked for too early stays unknown. The string
/// service has no server here, whichever is configured.
/// </summary>
internal static class TestProgram
{
    [ModuleInitializer]
    internal static void Link()
    {
        RpcStringServiceConfig.DisableUpDown();
        RpcStringService.Setup(new Dictionary<int, string>());
        KXRPC.Link();
    }
}

using System.Threading.Channels;

namespace Rpc.Links.Tests;

/// <summary>What the servers call at the tests' clients.</summary>
[KXService("Guest")]
public sealed class GuestService
{
    public static readonly Channel<string> Heard = Channel.CreateUnbounded<string>();

    [KXSMethodLong] public static void Hear(string text) => Heard.Writer.TryWrite(text);
}

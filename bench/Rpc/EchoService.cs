/*
 * Hands the caller's array back as it came, so a timed call does no work of its own.
 */
namespace Rpc.Bench;

[KXService("Bench")]
public sealed class EchoService
{
    [KXSMethodLong] public static byte[] Echo(byte[] data) => data;
}

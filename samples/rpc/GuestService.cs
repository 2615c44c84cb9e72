namespace RpcSample;

/// <summary>Runs at the client, when the server calls.</summary>
[KXService("Guest")]
public sealed class GuestService
{
    public static readonly TaskCompletionSource<string> Served = new();

    [KXSMethodLong]
    public static void Serve(string what) => Served.TrySetResult(what);
}

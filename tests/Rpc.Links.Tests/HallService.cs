namespace Rpc.Links.Tests;

/// <summary>What the tests' servers offer.</summary>
[KXService("Hall")]
public sealed class HallService
{
    public static int Waiting;

    private static TaskCompletionSource door = NewDoor();

    [KXInject] public RpcServerSession? Session { get; set; }

    [KXSMethodLong] public static string Echo(string text) => text;
    [KXSMethodLong] public static byte[] Load(int size) => new byte[size];
    [KXSMethodLong] public static void Refuse(string why) => throw new RpcException(1001, why, new() { ["left"] = 3 });

    /// <summary>Shuts the hall. The door that comes back stays open once it is opened, however many pass.</summary>
    public static TaskCompletionSource Close() => door = NewDoor();

    /// <summary>Answers when the test opens the door.</summary>
    [KXSMethodLong]
    public static async Task<string> Wait(string text)
    {
        Interlocked.Increment(ref Waiting);
        await door.Task;
        return text;
    }

    [KXSMethodLong]
    public async Task CallMe(string text) => await Session!.NotifyAsync("GuestService.Hear", text);

    private static TaskCompletionSource NewDoor() => new(TaskCreationOptions.RunContinuationsAsynchronously);
}
